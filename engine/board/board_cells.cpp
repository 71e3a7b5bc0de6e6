// The part of Board that tells what stands in a cell and whether pieces can come there.
#include "engine/board/block.h"
#include "engine/board/board.h"
#include "engine/board/ghost.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/level/robots.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/rope_check.h"
#include "items/chain_type.h"

namespace engine {

namespace {

Block* inViewOnly(Block* block) { return block && block->inView() ? block : nullptr; }

// Answers for the stretch of way that the link describes. The hasRopes test comes first, so a
// board without ropes skips the walk along the path. Only lasting ropes are asked for, so one that
// is already on its way out doesn't hold pieces back.
bool ropeOnWay(const Board& board, const GravityLink& link) {
    return board.hasRopes() && isRopeOnGravityPath(link, [&board](Cell cell, bool horizontal) {
               return board.hasRope(cell.x, cell.y, horizontal, true);
           });
}

}  // namespace

// --- obstacles and ghosts ---

Block* Board::middleBlockAt(int column, int row) const {
    // Cells off the board answer none instead of reading the grid, so callers may ask about
    // neighbours beyond the edge.
    return onBoard(column, row) ? middleBlocks.get(column, row).get() : nullptr;
}
Block* Board::topBlockAt(int column, int row) const {
    return onBoard(column, row) ? topBlocks.get(column, row).get() : nullptr;
}
Block* Board::blockAt(int column, int row) const {
    // The top layer wins. Where a chain lies over a middle block, the chain comes back and the
    // middle block is found only through middleBlockAt.
    Block* top = topBlockAt(column, row);
    return top ? top : middleBlockAt(column, row);
}
Block* Board::middleBlockInViewAt(int column, int row) const {
    return inViewOnly(middleBlockAt(column, row));
}
Block* Board::topBlockInViewAt(int column, int row) const { return inViewOnly(topBlockAt(column, row)); }
// The layer is chosen before the view is tested: a top block out of view answers none, even with a
// middle block in view below it.
Block* Board::blockInViewAt(int column, int row) const { return inViewOnly(blockAt(column, row)); }
Block* Board::blockAtPosition(Vec3 position) const {
    const Cell cell = cellAt(position);
    return blockInViewAt(cell.x, cell.y);
}
Ghost* Board::ghostAt(int column, int row) const {
    return onBoard(column, row) ? ghosts.get(column, row).get() : nullptr;
}

// None takes the block away. Either way the cell is no longer waiting for a block to come, since
// that note is dropped first.
void Board::setMiddleBlock(Block* block, int column, int row) {
    removeBlockToCome(column, row);
    middleBlocks.set(column, row, block);
    // The fall map keeps its own flag for each layer, so it has to change together with the grid.
    // A block written straight into middleBlocks would be unknown to falling pieces.
    FallMap::live().setMiddleBlock(column, row, block != nullptr);
}
void Board::setTopBlock(Block* block, int column, int row) {
    topBlocks.set(column, row, block);
    FallMap::live().setTopBlock(column, row, block != nullptr);
}
void Board::setGhost(Ghost* ghost, int column, int row) { ghosts.set(column, row, ghost); }

void Board::addBlock(int id, int column, int row) {
    const auto item = LevelCell::createItem(id, column, row, AutoTest::testing);
    // An id whose item has no block leaves the cell as it was, including its note of a block to
    // come.
    if (item && item->block) setMiddleBlock(item->block.get(), column, row);
}

void Board::addBlockToCome(int c, int r) {
    // Each cell is noted once, however often it is announced, so this is no count: a single
    // removal ends it.
    if (!hasBlockToCome(c, r)) blocksToCome_.push_back(CellMath::cellKey(c, r));
}
void Board::removeBlockToCome(int c, int r) { std::erase(blocksToCome_, CellMath::cellKey(c, r)); }
bool Board::hasBlockToCome(int c, int r) const {
    return std::ranges::find(blocksToCome_, CellMath::cellKey(c, r)) != blocksToCome_.end();
}

// --- pieces ---

Jewel* Board::jewelAt(int column, int row) const {
    // There may be no live pool of pieces, and then each cell answers none.
    const JewelPool* pool = livePieces();
    return pool ? pool->jewelAt(column, row) : nullptr;
}
Jewel* Board::openJewelAt(int column, int row) const {
    const JewelPool* pool = livePieces();
    return pool ? pool->openJewelAt(column, row) : nullptr;
}
Jewel* Board::openJewelInViewAt(int column, int row) const {
    Jewel* jewel = openJewelAt(column, row);
    return jewel && jewel->inView() ? jewel : nullptr;
}

// --- the state of a cell ---

bool Board::isCellReachable(int column, int row) const {
    const Block* block = middleBlockAt(column, row);
    // Only the middle layer decides here. A block that can't be destroyed shuts the cell off,
    // while top blocks, ghosts and covers make no difference.
    return !isEmpty(column, row) && (!block || block->canBeDestroyed());
}

bool Board::isCovered(int column, int row) const {
    // The edge test must stay in front, because isHidden and the ghost grid are read without one.
    return onBoard(column, row) && (isHidden(column, row) || ghosts.get(column, row));
}

bool Board::isCellLocked(int column, int row) const {
    // Stricter than canDropInto: a cover locks the cell too, as does any block, even a chain. Off
    // the board counts as locked here, though isCovered says false there.
    return !onBoard(column, row) || isCovered(column, row) || blockAt(column, row) || coverAt(column, row);
}

bool Board::isUnderBlock(int column, int row) const {
    const Block* top = topBlockAt(column, row);
    // A chain doesn't count, because the piece below it still takes part in matches. view relies
    // on this to keep chained pieces and leave out those below other top blocks.
    return top && top->itemType != ItemTypes::chain;
}

bool Board::canDropInto(int column, int row) const {
    // A cover doesn't stop a piece from dropping in; it is the one thing that isCellLocked refuses
    // and this allows.
    return onBoard(column, row) && !isCovered(column, row) && !blockAt(column, row);
}

bool Board::isCellEmpty(int column, int row) const {
    const Jewel* jewel = openJewelAt(column, row);
    // A cell with a piece counts as empty only when that piece is leaving through an exit. If the
    // fall map alone knows of a piece, jewel is none and the answer is false.
    if (jewel || FallMap::live().hasJewel(column, row)) return jewel && jewel->fall.exit;
    return canDropInto(column, row) && !isReserved(column, row) && !isEmpty(column, row);
}

void Board::setReserved(int c, int r, bool flag) {
    reservedCells.set(c, r, flag);
    // A reserved cell is also locked in the fall map, and both have to be released together.
    FallMap::live().setLocked(c, r, flag);
}

// --- teleporters ---

Teleporter* Board::teleporterAt(int column, int row) const { return levelData->teleporterAt(column, row); }
bool Board::hasSpawner(int column, int row) const { return levelData->hasSpawner(column, row); }
bool Board::isFruitExit(int column, int row) const { return levelData->isFruitExit(column, row); }
bool Board::isTeleportingOver() const { return levelData->isTeleportingOver(); }
bool Board::hasTeleporter(int column, int row) const { return teleporterAt(column, row); }
bool Board::hasTeleporterExit(int column, int row) const { return levelData->hasTeleporterExit(column, row); }
Teleporter* Board::teleporterExitAt(int column, int row) const {
    return hasTeleporterExit(column, row) ? teleporterAt(column, row) : nullptr;
}

// --- the way down ---

bool Board::willBeFilled(int column, int row) const {
    if (!onBoard(column, row)) return false;
    return willPieceCome(gravityAt(column, row), [this](const GravityLink& link) {
        const int c = link.column, r = link.row;
        // The two flags differ on purpose: a cell below a ghost or a cover is locked without a
        // block, and one with a block is both.
        PathCell cell{.locked = isCellLocked(c, r), .block = blockAt(c, r) != nullptr};
        // For a locked cell the remaining fields keep their defaults, which saves looking up the
        // piece, the spawner and the ropes on its way.
        if (cell.locked) return cell;
        cell.piece = openJewelAt(c, r);
        cell.spawner = hasSpawner(c, r);
        cell.rope = ropeOnWay(*this, link);
        return cell;
    });
}

// --- screens, and what is below something large ---

bool Board::isScreenHeld() const {
    // Goes through the whole board, not just the rows in view; whether a block matters for the
    // screen is asked of the block itself.
    for (int c = 0; c < columns; ++c)
        for (int r = 0; r < rows; ++r)
            // Also below a wall or a boss.
            if (const Block* block = middleBlockAt(c, r);
                block && block->inViewOfTallLevel && block->holdsScreen())
                return true;
    return false;
}

bool Board::isTall() const { return levelConfig && levelConfig->isTall(); }

void Board::setUnderBoss(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        // Footprint parts are offsets: from cell (3, 4), the part (1, 0) marks (4, 4).
        const int column = cell.x + part.column, row = cell.y + part.row;
        underBoss.set(column, row, covered);
        FallMap::live().setCover(column, row, covered);
    }
}

void Board::setUnderWall(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        const int column = cell.x + part.column, row = cell.y + part.row;
        underWall.set(column, row, covered);
        FallMap::live().setGhostWall(column, row, covered);
    }
}

void Board::setUnderCurtain(Cell cell, const Footprint& footprint, Ref<Element> curtain) {
    // A curtain shares the flag of walls, so isHidden covers both. With none given, the flag and
    // the curtain entries are cleared in one go.
    setUnderWall(cell, footprint, bool(curtain));
    for (const auto& part : footprint) curtains.set(cell.x + part.column, cell.y + part.row, curtain);
}

void Board::addFruit(Ref<Jewel> fruit) {
    // None is ignored, so the list gets no empty entries.
    if (fruit) levelData->fruits.push_back(fruit);
}

void Board::removeFruit(Ref<Jewel> fruit) { std::erase(levelData->fruits, fruit); }

}  // namespace engine
