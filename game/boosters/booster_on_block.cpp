#include "game/boosters/booster_on_block.h"

#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/item_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/boosters.h"
#include "engine/level/parts/swaps.h"
#include "game/element_rules/missile_kind.h"

namespace game {

using namespace engine;

namespace {

using enum GameEnum::ItemType;

// Some hide at times, and can't be hit then. Fires and mosaics take hits beside them. Of a fuse missiles only
// want the bomb.
bool takesHammer(const Block& block) {
    if (block.itemType == chainBomb) return block.livesLeft > 0;
    if (const MissileKind* kind = MissileKind::of(block.itemType))
        return block.itemType != fire && block.itemType != puzzle && kind->hits(block) > 0;
    return block.itemType == mysteryBox || block.itemType == sewageTank;  // missiles see pieces in them
}

}  // namespace

void useBoosterOnBlock(Vec3 point) {
    const Cell cell = cellAt(point);
    const Booster booster = liveLevel().activeBooster;
    if (booster == Booster::none) return;
    if (liveLevel().mode() == GameEnum::LevelMode::Hint && !LevelGame::current().isBoosterTaughtAt(cell))
        return;
    Block* block = liveBoard().blockAtPosition(point);
    const bool curtain = liveBoard().curtainAt(cell.x, cell.y);
    // An eye lets only the cross pass, and shakes its lid at the others, which aren't spent.
    if (block && block->itemType == eye && !curtain && booster != Booster::cross) return block->onHit({});
    if (booster == Booster::glove) {
        if (!block) return;
        LevelGame::current().sweepColumn(cell.x);
    } else {
        if (booster != Booster::cross && booster != Booster::hammer) return;
        if (booster == Booster::hammer && !curtain && !(block && takesHammer(*block))) return;
        LevelController& controller = *LevelController::current;
        controller.boosters.use(cell.x, cell.y, booster);
        controller.swaps.selectedJewel = nullptr;
    }
    LevelGame::current().stepDone();
}

}  // namespace game
