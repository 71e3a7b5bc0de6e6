// A line of driver scripts for the open window of the gem vault: "dig 5" taps the brick of that number, which
// counts from the upper left along the rows; "dig" taps one after the other until the gate opens or no
// pickaxe is left.
#include "game/events/gem_vault/gem_vault_window.h"
#include "platform/drawing/canvas.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"

namespace game {

namespace {

void tapBrick(Driver& driver, int index) {
    const GemVaultWindow* window = findComponent<GemVaultWindow>();
    if (!window) throw ScriptError("the gem vault isn't open");
    const Object& brick = window->bricks().brick(index);
    driver.tap(Canvas::rootOf(brick)->worldToScreen(brick.position()));
    driver.waitUntil([] { return !findComponent<GemVaultWindow>()->isBusy(); },
                     [] { return "it is still busy"; });
}

const DriverCommand dig("dig", "[BRICK]", [](Driver& driver, const ScriptWords& words) {
    GemVaultData& vault = GemVaultData::instance();
    const int stage = vault.stage, bricks = vault.wall().side * vault.wall().side;
    if (words.count() > 0) {
        if (words.integer(0) < 0 || words.integer(0) >= bricks) throw ScriptError("there is no such brick");
        return tapBrick(driver, words.integer(0));
    }
    for (int brick = 0; brick < bricks && vault.stage == stage && vault.pickaxeCount > 0; ++brick)
        if (vault.wall().isIntact(brick)) tapBrick(driver, brick);
});

}  // namespace

}  // namespace game
