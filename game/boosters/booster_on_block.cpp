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
    const Cell cell{int(std::floor(point.x + 0.5f)), int(std::floor(point.y + 0.5f))};
    LevelController& controller = *LevelController::current;
    // A tutorial lets a booster do its work only where it says: in a cell, or in the line of cells through
    // it.
    const bool free = liveLevel().mode() != GameEnum::LevelMode::Hint;
    const LevelGame::TaughtCells taught = LevelGame::current().taughtCells();
    const Booster booster = liveLevel().activeBooster;
    Block* block = liveBoard().blockAtPosition(point);
    const bool curtain = liveBoard().curtainAt(cell.x, cell.y);
    // Hammer and glove are kept for something else, and it shakes its lid.
    const bool refused = block && block->itemType == eye && !curtain && booster != Booster::cross;
    if (refused && free && booster != Booster::none) return block->onHit({});
    bool used = false;
    if (booster == Booster::cross)
        used = free || (block ? cell.y == taught.cross.y : cell == taught.cross);
    else if (booster == Booster::hammer)
        used = ((block && takesHammer(*block)) || curtain) && (free || cell == taught.hammer);
    else if (booster == Booster::glove)
        used = block && (free || cell.x == taught.gloveDown.x);
    if (!used) return;
    if (booster == Booster::glove) {
        LevelGame::current().sweepColumn(cell.x);
    } else {
        controller.boosters.use(cell.x, cell.y, booster);
        controller.swaps.selectedJewel = nullptr;
    }
    LevelGame::current().stepDone();
}

}  // namespace game
