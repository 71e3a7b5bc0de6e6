#include "game/boosters/booster_on_block.h"

#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/level/level_controller.h"
#include "game/element_rules/missile_kind.h"

namespace game {

using namespace engine;

namespace {

using enum GameEnum::ItemType;

// Missiles leave these alone. All others that take a hammer have a MissileKind.
constexpr GameEnum::ItemType hammered[] = {RED_JEWEL,    GREEN_JEWEL,  BLUE_JEWEL, PINK_JEWEL, YELLOW_JEWEL,
                                           ORANGE_JEWEL, RANDOM_COLOR, BIRDCAGE,   MISTERYBOX, SEWAGETANK};

// Some hide at times, and can't be hit then. Fire is put out beside it.
bool takesHammer(const Block& block) {
    if (const MissileKind* kind = MissileKind::of(block.itemType))
        return block.itemType != FIRE && kind->hits(block) > 0;
    return std::ranges::find(hammered, block.itemType) != std::end(hammered);
}

// A tutorial lets a booster do its work only where it says: in a cell, or in the line of cells that share its
// x or y.
bool isTaught(const BoardHooks::Cells& hook, Cell usual, Cell cell, int Cell::*line = nullptr) {
    if (liveLevel().mode() != GameEnum::LevelMode::Hint) return true;
    const std::span<const int> taught = hook();
    const Cell at{taught.empty() ? usual.x : taught[0], taught.size() < 2 ? usual.y : taught[1]};
    return line ? cell.*line == at.*line : cell == at;
}

}  // namespace

void useBoosterOnBlock(Vec3 point) {
    const Cell cell{int(std::floor(point.x + 0.5f)), int(std::floor(point.y + 0.5f))};
    LevelController& controller = *LevelController::current;
    const BoardHooks& game = BoardHooks::instance();
    const Booster booster = liveLevel().activeBooster;
    const Block* block = liveBoard().blockAtPosition(point);
    const bool curtain = liveBoard().curtainAt(cell.x, cell.y);
    bool used = false;
    if (booster == Booster::cross)
        used = isTaught(game.crossLessonCells, {4, 4}, cell, block ? &Cell::y : nullptr);
    else if (booster == Booster::hammer)
        used = ((block && takesHammer(*block)) || curtain) && isTaught(game.hammerLessonCells, {4, 5}, cell);
    else if (booster == Booster::glove)
        used = block && isTaught(game.gloveLessonCells, {1, 0}, cell, &Cell::x);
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
