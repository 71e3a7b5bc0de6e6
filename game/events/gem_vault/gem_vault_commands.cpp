// A line of driver scripts for the open window of the gem vault: "dig 5" taps the brick of that number, which
// counts from the upper left along the rows; "dig" taps one after the other until the gate opens or no
// pickaxe is left.
#include "game/events/gem_vault/gem_vault_popup_ctrl.h"
#include "platform/drawing/canvas.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"

namespace game {

namespace {

void tapBrick(Driver& driver, int index) {
    const GemVaultPopupCtrl* window = findComponent<GemVaultPopupCtrl>();
    if (!window) throw ScriptError("the gem vault isn't open");
    const Object& brick = window->bricks().brick(index);
    driver.tap(Canvas::rootOf(brick)->worldToScreen(brick.position()));
    driver.waitUntil([] { return !findComponent<GemVaultPopupCtrl>()->isBusy(); },
                     [] { return "it is still busy"; });
}

const DriverCommand dig("dig", "[BRICK]", [](Driver& driver, const ScriptWords& words) {
    GemVaultData& vault = GemVaultData::Instance();
    const int stage = vault.Stage, bricks = vault.wall().side * vault.wall().side;
    if (words.count() > 0) {
        if (words.integer(0) < 0 || words.integer(0) >= bricks) throw ScriptError("there is no such brick");
        return tapBrick(driver, words.integer(0));
    }
    for (int brick = 0; brick < bricks && vault.Stage == stage && vault.PickaxeCount > 0; ++brick)
        if (vault.wall().isIntact(brick)) tapBrick(driver, brick);
});

}  // namespace

}  // namespace game
