// How hits reach what lies on the board. Pieces take theirs themselves; everything else in a cell belongs to
// the game, whose handler calls back for what is around the cell.
#include "engine/board/block.h"
#include "engine/board/curtain_base.h"
#include "engine/board/ghost.h"
#include "engine/core/item_type.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/teleporter.h"

namespace engine {

// Only what the player sees is hit.
static bool canBeHit(int column, int row) {
    const BoardState& map = BoardState::instance();
    return map.onBoard(column, row) && map.isShown(row);
}

// False for cells out of sight and while no handler is set; otherwise the handler's own answer.
bool LevelController::onHit(const CellHit& hit) {
    return canBeHit(hit.column, hit.row) && hitCell && hitCell(*this, hit);
}

void LevelController::hitNeighbors(Jewel* jewel, int column, int row, int powerUp,
                                   const CellKeys& skippedNeighbors) {
    const BoardState& map = BoardState::instance();
    // The hits below may remove the piece that caused them, so it is held by a life reference and
    // not by the bare pointer.
    const LifeRef<Jewel> from = jewel;
    for (Cell offset : GameDefine::neighborOffsets) {
        const int c = column + offset.x, r = row + offset.y;
        if (!canBeHit(c, r)) continue;
        // Without a list, no neighbour is skipped.
        if (skippedNeighbors &&
            std::ranges::find(*skippedNeighbors, Utils::cellKey(c, r)) != skippedNeighbors->end())
            continue;
        Cover* cover = map.coverAt(c, r);
        // A cover shields the block or piece beneath and takes the hit itself further down. Ghosts
        // and curtains in the cell are reached either way.
        if (!cover && !level->isCovered(c, r)) hitNeighborCell(from, {c, r}, powerUp);
        if (Ghost* ghost = level->ghostAt(c, r); ghost && ghost->neighbors) ghost->onHit(powerUp);
        if (cover) cover->onHit(false);
        CurtainBase::hitAt(c, r);
    }
}

void LevelController::hitNeighborCell(const LifeRef<Jewel>& from, Cell cell, int powerUp) {
    // A block takes the hit in place of the piece in its cell. If a chain holds no middle block,
    // nothing is hit at all.
    if (Block* block = level->blockAt(cell.x, cell.y)) {
        // A chain lets the hit through to what it holds.
        if (block->itemType == GameEnum::ItemType::CHAIN) block = level->middleBlockInViewAt(cell.x, cell.y);
        BlockHit hit;
        hit.jewel = from;
        hit.neighborHit = true;
        hit.powerUp = powerUp;
        hit.column = cell.x;
        hit.row = cell.y;
        if (block) block->onHit(hit);
        return;
    }
    Jewel* piece = level->jewelAt(cell.x, cell.y, true);
    // Pieces at a teleporter exit are left out, even if they would otherwise react to neighbours.
    if (!piece || !piece->canBeHitByNeighbor() || piece->teleporterExit) return;
    JewelHit hit;
    hit.target = from;
    piece->onHit(hit);
}

void LevelController::ropesHit(int column, int row, bool mortalStrike) {
    const BoardState& map = BoardState::instance();
    if (!map.hasRopes()) return;
    // Each rope is stored with one of the two cells it touches, the flag telling its direction.
    // For cell 3, 4 that means both ropes of 3, 4, the true one of 3, 3 and the false one of 2, 4.
    for (Rope* rope : {map.ropeInViewAt(column, row, true), map.ropeInViewAt(column, row, false),
                       map.ropeInViewAt(column, row - 1, true), map.ropeInViewAt(column - 1, row, false)})
        if (rope) rope->onHit(mortalStrike);
}

// Gives null when the pool has no piece. Otherwise the piece appears right in its cell, one unit
// of the scene per cell.
Jewel* LevelController::spawnJewel(int column, int row) {
    Jewel* piece = jewelPool->takeJewel(jewelPool->randomColor({}, true), nullptr);
    if (!piece) return nullptr;
    piece->object().setActive(true);
    piece->setCell(column, row);
    piece->object().setPosition({float(column), float(row)});
    piece->isButterflyTarget = false;
    // It does not fall into place, so it must count as landed from the start.
    piece->isLanded = true;
    piece->playClip("Appear");
    return piece;
}

}  // namespace engine
