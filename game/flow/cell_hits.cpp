// What a hit does to a cell: covers shield all that is below them; otherwise the lawn spreads, the ground,
// the obstacle and what is around the cell are hit, and a new power-up appears, in this order.
#include "engine/board/block.h"
#include "engine/board/curtain_base.h"
#include "engine/board/ghost.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/hits.h"
#include "engine/pieces/teleporter.h"
#include "game/element_rules/added_kind.h"
#include "game/events/todays_tasks.h"
#include "game/flow/game_level_controller.h"
#include "game/obstacles/covers/boss.h"
#include "game/obstacles/ground/lawns.h"
#include "items/lawn_type.h"

namespace game {

using namespace engine;

namespace {

void hitCovers(const Board& board, const CellHit& hit) {
    const int column = hit.column, row = hit.row;
    if (Ghost* ghost = board.ghostAt(column, row)) ghost->onHit(hit.powerUp);
    CurtainBase::hitAt(column, row);
    if (Cover* cover = board.coverAt(column, row)) cover->onHit(hit.byEffect);
    hitBossAt({column, row}, GameEnum::PowerUpType(hit.powerUp));
}

void spreadLawn(const Board& board, const CellHit& hit) {
    const auto type = GameEnum::CellType(liveBoard().cellType(hit.column, hit.row));
    if (hit.spreadsLeaves && type != GameEnum::CellType::noneTrans &&
        Lawns::canGrow(board, hit.column, hit.row))
        AddedKind::addPiece(ItemTypes::lawn, hit.column, hit.row);
}

// Falling obstacles shield the ground below them, but not while they clear themselves.
void hitGround(const Board& board, const Jewel* piece, const CellHit& hit) {
    const bool shielded = piece && !piece->isPiece() && !piece->leavesBelow() &&
                          !(piece->isFallingObstacle() && piece == hit.jewel.get());
    if (shielded || board.isCellLocked(hit.column, hit.row)) return;
    if (GroundElement* ground = liveBoard().groundAt(hit.column, hit.row)) ground->onHit();
}

BlockHit blockHit(const CellHit& hit) {
    BlockHit result;
    result.jewel = hit.jewel;
    result.powerUp = hit.powerUp;
    result.column = hit.column;
    result.row = hit.row;
    result.byEffect = hit.byEffect;
    result.blowIndex = hit.blowIndex;
    result.effectIndex = hit.effectIndex;
    return result;
}

bool hitContents(const Board& board, Jewel* piece, const CellHit& hit) {
    if (Block* block = board.blockAt(hit.column, hit.row)) {
        block->onHit(blockHit(hit));
        return true;
    }
    const bool obstacle = piece && !piece->isPiece() && !piece->leavesBelow();
    if (!obstacle || piece->fall.exit || piece == hit.jewel.get()) return true;
    JewelHit own;
    own.target = hit.jewel;
    piece->onHit(own);
    return false;
}

void strikeAll(const Board& board, const LifeRef<Jewel>& piece, const CellHit& hit) {
    BlockHit blow = blockHit(hit);
    blow.effectIndex = -1;
    if (Block* top = board.topBlockInViewAt(hit.column, hit.row)) top->onHit(blow);
    if (Block* middle = board.middleBlockInViewAt(hit.column, hit.row)) middle->onHit(blow);
    if (!piece) return;
    JewelHit own;
    own.byEffect = true;
    own.powerUp = hit.powerUp;
    own.spreadsLeaves = hit.spreadsLeaves;
    own.playsSound = false;
    own.blowIndex = hit.blowIndex;
    piece->onHit(own);
}

void turnIntoPowerUp(Jewel& jewel, const CellHit& hit) {
    jewel.object().setActive(true);
    PowerUpMaking how;
    how.collect = how.newObject = true;
    jewel.setPowerUp(hit.powerUpToMake, hit.horizontal, how);
    jewel.claims.powerUp = false;
    TodaysTasks::instance().countMade(hit.powerUpToMake);
}

}  // namespace

bool GameLevelController::hitCell(const CellHit& hit) {
    LevelController& controller = *LevelController::current;
    Board& board = liveBoard();
    const int column = hit.column, row = hit.row;
    if (board.isCovered(column, row) || board.coverAt(column, row)) {
        hitCovers(board, hit);
        return true;
    }
    spreadLawn(board, hit);
    Jewel* piece = board.openJewelAt(column, row);
    hitGround(board, piece, hit);

    const bool mortal = hit.blowIndex != -1;
    const bool goesOn = !mortal && hitContents(board, piece, hit);
    if (mortal) strikeAll(board, piece, hit);
    if (goesOn && hit.neighbors && !hit.byEffect)
        controller.hits.hitNeighbors(hit.jewel.get(), column, row, hit.powerUp, hit.skippedNeighbors);
    if (hit.powerUpToMake != GameEnum::PowerUpType::none && hit.jewel) turnIntoPowerUp(*hit.jewel, hit);
    controller.hits.hitRopes(column, row, mortal);
    return goesOn;
}

bool GameLevelController::hasLeavesAt(int column, int row) const {
    const Board* board = builtBoard();
    return board && Lawns::leavesSpreadAt(*board, column, row);
}

bool GameLevelController::bombSpreadsLeavesAt(int column, int row) const {
    return Lawns::lawnCount() < 1 || hasLeavesAt(column, row);
}

bool GameLevelController::carriesLeavesAt(int column, int row) const {
    return Lawns::carriesLeavesAt(column, row);
}

bool GameLevelController::spreadLeaves(bool spreads, int column, int row, bool floats) {
    return Lawns::spread(spreads, column, row, floats);
}

}  // namespace game
