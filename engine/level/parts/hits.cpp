#include "engine/level/parts/hits.h"

#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/curtain_base.h"
#include "engine/board/ghost.h"
#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/teleporter.h"
#include "items/chain_type.h"
#include "platform/scene/world.h"

namespace engine {

// Only what the player sees is hit.
static bool canBeHit(int column, int row) {
    const Board& board = liveBoard();
    return board.onBoard(column, row) && board.isShown(row);
}

bool LevelHits::hitCell(const CellHit& hit) {
    return canBeHit(hit.column, hit.row) && LevelGame::current().hitCell(hit);
}

void LevelHits::hitNeighbors(Jewel* jewel, int column, int row, GameEnum::PowerUpType powerUp,
                             const CellKeys& skippedNeighbors) {
    const Board& board = liveBoard();
    const LifeRef<Jewel> from = jewel;
    for (Cell offset : GameDefine::neighborOffsets) {
        const int c = column + offset.x, r = row + offset.y;
        if (!canBeHit(c, r)) continue;
        if (skippedNeighbors &&
            std::ranges::find(*skippedNeighbors, CellMath::cellKey(c, r)) != skippedNeighbors->end())
            continue;
        Cover* cover = board.coverAt(c, r);
        if (!cover && !board.isCovered(c, r)) hitNeighborCell(from, {c, r}, powerUp);
        if (Ghost* ghost = board.ghostAt(c, r); ghost && ghost->neighbors) ghost->onHit(powerUp);
        if (cover) cover->onHit(false);
        CurtainBase::hitAt(c, r);
    }
}

void LevelHits::hitNeighborCell(const LifeRef<Jewel>& from, Cell cell, GameEnum::PowerUpType powerUp) {
    if (Block* block = liveBoard().blockAt(cell.x, cell.y)) {
        // A chain lets the hit through to what it holds.
        if (block->itemType == ItemTypes::chain) block = liveBoard().middleBlockInViewAt(cell.x, cell.y);
        BlockHit hit;
        hit.jewel = from;
        hit.neighborHit = true;
        hit.powerUp = powerUp;
        hit.column = cell.x;
        hit.row = cell.y;
        if (block) block->onHit(hit);
        return;
    }
    Jewel* piece = liveBoard().openJewelAt(cell.x, cell.y);
    if (!piece || piece->fall.exit) return;
    if (!piece->canBeHitByNeighbor()) return piece->matchedBeside();
    JewelHit hit;
    hit.target = from;
    piece->onHit(hit);
}

void LevelHits::hitRopes(int column, int row, bool deadly) {
    for (Rope* rope : liveBoard().ropesAround({column, row}))
        if (rope) rope->onHit(deadly);
}

void LevelHits::removeRope(Ref<Rope> rope) {
    if (rope) start(removeRopeLater(rope));
}

// Pieces can't cross it until it has gone.
Sequence LevelHits::removeRopeLater(Ref<Rope> rope) {
    const int column = rope->column, row = rope->row;
    const bool horizontal = rope->isHorizontal;
    co_await seconds(0.25);
    if (rope) destroy(&rope->object());
    liveBoard().removeRope(column, row, horizontal);
    tellLevelLater(&LevelMatches::resolveBest);
}

void LevelHits::hitJewel(int column, int row) {
    Jewel* jewel = liveBoard().openJewelAt(column, row);
    if (!jewel) return;
    JewelHit hit;
    hit.delay = 0.2f;
    hit.spreadsLeaves = LevelGame::current().hasLeavesAt(column, row) ||
                        (jewel->powerUp() == GameEnum::PowerUpType::bomb &&
                         LevelGame::current().bombSpreadsLeavesAt(column, row));
    hit.hitsCell = false;
    jewel->onHit(hit);
}

// The cell of an obstacle that goes, which no match may count on before.
void LevelHits::emptyLater(int column, int row, float delay) { start(emptyCell(column, row, delay)); }

Sequence LevelHits::emptyCell(int column, int row, float delay) {
    liveBoard().addBlockToCome(column, row);
    BusyCount noMoveCheck(&Holds::judgement);
    co_await seconds(delay);
    noMoveCheck.release();
    if (liveBoard().hasBlockToCome(column, row)) liveBoard().setMiddleBlock(nullptr, column, row);
    controller.matches.resolveBest();
}

}  // namespace engine
