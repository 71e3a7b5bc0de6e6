// The part of Level that tells what stands in a cell and whether pieces can come there.
#include "engine/board/block.h"
#include "engine/board/ghost.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/enum_facts.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/level/robots.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/rope_check.h"

namespace engine {

namespace {

BoardState& board() { return BoardState::instance(); }

Block* inViewOnly(Block* block) { return block && block->inView() ? block : nullptr; }

// Asking hasRopes first spares the walk along the path on boards without ropes.
bool ropeOnWay(const GravityLink& link) {
    return board().hasRopes() && isRopeOnGravityPath(link, [](Cell cell, bool horizontal) {
               return board().hasRope(cell.x, cell.y, horizontal, true);
           });
}

}  // namespace

// --- obstacles and ghosts ---

Block* Level::middleBlockAt(int column, int row) const {
    return inBoard(column, row) ? middleBlocks.get(column, row).get() : nullptr;
}
Block* Level::topBlockAt(int column, int row) const {
    return inBoard(column, row) ? topBlocks.get(column, row).get() : nullptr;
}
Block* Level::blockAt(int column, int row) const {
    // The top layer hides the middle one, so the middle block is given only where no top block
    // stands.
    Block* top = topBlockAt(column, row);
    return top ? top : middleBlockAt(column, row);
}
Block* Level::middleBlockInViewAt(int column, int row) const {
    return inViewOnly(middleBlockAt(column, row));
}
Block* Level::topBlockInViewAt(int column, int row) const { return inViewOnly(topBlockAt(column, row)); }
// The upper block is chosen before the view is tested: a top block out of view gives none, even if
// a middle block in view lies below it.
Block* Level::blockInViewAt(int column, int row) const { return inViewOnly(blockAt(column, row)); }
Block* Level::blockAtPosition(Vec3 position) const {
    // Cells are centred on whole numbers, so this rounds to the nearest one: x = 2.4 gives column
    // 2 and 2.5 gives 3. Floor matters left of the board: -0.6 gives -1, which is outside, where a
    // plain cast of -0.1 would give column 0.
    return blockInViewAt(int(std::floor(position.x + 0.5f)), int(std::floor(position.y + 0.5f)));
}
Ghost* Level::ghostAt(int column, int row) const {
    return inBoard(column, row) ? ghosts.get(column, row).get() : nullptr;
}

void Level::setMiddleBlock(Block* block, int column, int row) {
    // Whatever is set here, even none, settles the announcement made for this cell by
    // addBlockToCome.
    removeBlockToCome(column, row);
    middleBlocks.set(column, row, block);
    // FallMap keeps its own flag of whether a block is there. Writing to the grid directly would
    // leave the two disagreeing.
    FallMap::instance().setMiddleBlock(column, row, block != nullptr);
}
void Level::setTopBlock(Block* block, int column, int row) {
    topBlocks.set(column, row, block);
    FallMap::instance().setTopBlock(column, row, block != nullptr);
}
void Level::setGhost(Ghost* ghost, int column, int row) { ghosts.set(column, row, ghost); }

void Level::addBlock(int id, int column, int row) {
    const auto item = LevelCell::createItem(id, column, row, AutoTest::testing);
    // When no item comes back, or one without a block, the cell and its announcement stay as they
    // were.
    if (item && item->block) setMiddleBlock(item->block.get(), column, row);
}

void Level::addBlockToCome(int c, int r) {
    // A cell is listed once at most, however often it is announced, so a single removal settles
    // it.
    if (!hasBlockToCome(c, r)) blocksToCome_.push_back(CellMath::cellKey(c, r));
}
void Level::removeBlockToCome(int c, int r) { std::erase(blocksToCome_, CellMath::cellKey(c, r)); }
bool Level::hasBlockToCome(int c, int r) const {
    return std::ranges::find(blocksToCome_, CellMath::cellKey(c, r)) != blocksToCome_.end();
}

// --- pieces ---

Jewel* Level::jewelAt(int column, int row, bool skipIceCover) const {
    const JewelPool* pool = JewelPool::instance();
    return pool ? pool->jewelAt(column, row, skipIceCover) : nullptr;
}
Jewel* Level::jewelInViewAt(int column, int row) const {
    Jewel* jewel = jewelAt(column, row, true);
    return jewel && jewel->inView() ? jewel : nullptr;
}

// --- the state of a cell ---

bool Level::isEmpty(int column, int row) const {
    return levelData->cellType(column, row) < int(GameEnum::CellType::open);
}

bool Level::isCellReachable(int column, int row) const {
    const Block* block = middleBlockAt(column, row);
    // Only the middle layer counts here; a top block doesn't make a cell unreachable.
    return !isEmpty(column, row) && (!block || block->canBeDestroyed());
}

bool Level::isCovered(int column, int row) const {
    // Outside the board this is false, while isCellLocked is true there. The bounds are tested
    // first, so the lookups see only cells of the board.
    return inBoard(column, row) && (board().isHidden(column, row) || ghosts.get(column, row));
}

bool Level::isCellLocked(int column, int row) const {
    // A cell that the board lacks is not caught here; callers that care ask isEmpty as well.
    return !inBoard(column, row) || isCovered(column, row) || blockAt(column, row) ||
           board().coverAt(column, row);
}

bool Level::isUnderBlock(int column, int row) const {
    const Block* top = topBlockAt(column, row);
    // A chain also sits in the top layer, but a piece held by one doesn't count as being under a
    // block.
    return top && top->itemType != GameEnum::ItemType::CHAIN;
}

bool Level::canDropInto(int column, int row) const {
    // Looser than isCellLocked: what coverAt reports doesn't matter here.
    return inBoard(column, row) && !isCovered(column, row) && !blockAt(column, row);
}

bool Level::isCellEmpty(int column, int row) const {
    const Jewel* jewel = jewelAt(column, row, true);
    // A cell with a piece counts as empty only if that piece has fall.exit set. If FallMap knows
    // of a piece that the pool doesn't find, the answer is false, so nothing else is sent there.
    if (jewel || FallMap::instance().hasJewel(column, row)) return jewel && jewel->fall.exit;
    return canDropInto(column, row) && !isReserved(column, row) && !isEmpty(column, row);
}

bool Level::leavesBlockedAt(int column, int row) {
    return BoardHooks::instance().leavesBlockedIn(*this, column, row);
}

void Level::setReserved(int c, int r, bool flag) {
    reservedCells.set(c, r, flag);
    // The fall map locks the cell along with the reservation, so both must be changed together,
    // through here.
    FallMap::instance().setLocked(c, r, flag);
}

// --- teleporters ---

Teleporter* Level::teleporterAt(int column, int row) const { return levelData->teleporterAt(column, row); }
bool Level::hasSpawner(int column, int row) const { return levelData->hasSpawner(column, row); }
bool Level::isFruitExit(int column, int row) const { return levelData->isFruitExit(column, row); }
bool Level::isTeleportingOver() const { return levelData->isTeleportingOver(); }
bool Level::hasTeleporter(int column, int row) const { return teleporterAt(column, row); }
bool Level::hasTeleporterEntrance(int column, int row) const {
    const Teleporter* end = teleporterAt(column, row);
    return end && end->entrance;
}
bool Level::hasTeleporterExit(int column, int row) const { return levelData->hasTeleporterExit(column, row); }
Teleporter* Level::teleporterExitAt(int column, int row) const {
    return hasTeleporterExit(column, row) ? teleporterAt(column, row) : nullptr;
}

// --- the way down ---

bool Level::canBeFilledFromSide(int column, int row) const {
    if (!inBoard(column, row)) return false;
    // The qualifier is needed, since this member hides the free function of the same name. The
    // rule asks about links through the callback, which describes one cell at a time.
    return engine::canBeFilledFromSide(board().gravityAt(column, row), [this](const GravityLink& link) {
        const int c = link.column, r = link.row;
        PathCell cell{.locked = isEmpty(c, r) || isCellLocked(c, r)};
        // A locked cell needs no more facts, so the remaining flags keep their defaults and the
        // lookups are spared.
        if (cell.locked) return cell;
        const Teleporter* exit = teleporterExitAt(c, r);
        cell.spawner = hasSpawner(c, r);
        cell.rope = ropeOnWay(link);
        cell.exit = exit;
        cell.exitFed = exit && exit->hasJewelComing();
        // Only a piece in view counts here, whereas willBeFilled accepts one that is out of view,
        // too.
        cell.piece = jewelInViewAt(c, r);
        return cell;
    });
}

bool Level::willBeFilled(int column, int row) const {
    if (!inBoard(column, row)) return false;
    return willPieceCome(board().gravityAt(column, row), [this](const GravityLink& link) {
        const int c = link.column, r = link.row;
        // A block also makes the cell locked, so it is noted separately: the rule can then tell a
        // block from the other reasons for a lock. Cells missing from the board aren't marked,
        // unlike in canBeFilledFromSide.
        PathCell cell{.locked = isCellLocked(c, r), .block = blockAt(c, r) != nullptr};
        if (cell.locked) return cell;
        cell.piece = jewelAt(c, r, true);
        cell.spawner = hasSpawner(c, r);
        cell.rope = ropeOnWay(link);
        return cell;
    });
}

// --- targets and screens ---

LevelTarget* Level::targetOf(GameEnum::TargetType t) const { return findValue(board().run.targets, t); }
bool Level::hasTarget(GameEnum::TargetType t) const { return targetOf(t); }

bool Level::hasMetAllTargets() const {
    // With no targets at all this is true, as all_of is for an empty range.
    return std::ranges::all_of(board().run.targets,
                               [](const auto& entry) { return entry.second.isComplete(); });
}

std::vector<PieceColor> Level::targetColors() const {
    std::vector<PieceColor> colors;
    // Kinds of targets that stand for no colour are left out, so the list can be empty. It follows
    // the order of the targets.
    for (const auto& [kind, target] : board().run.targets)
        if (const auto color = colorOf(kind); color != PieceColor::none) colors.push_back(color);
    return colors;
}

bool Level::isScreenHeld() const {
    for (int c = 0; c < columns; ++c)
        for (int r = 0; r < rows; ++r)
            // Also below a wall or a boss.
            if (const Block* block = middleBlockAt(c, r);
                block && block->inViewOfTallLevel && block->holdsScreen())
                return true;
    return false;
}

bool Level::isTall() const { return levelConfig && levelConfig->isTall(); }

void Level::setUnderBoss(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        // Parts are offsets: for a cell at 4, 2, a part with column 1 and row 1 covers 5, 3.
        // Uncovering needs the same cell and footprint, or flags are left behind.
        const int column = cell.x + part.column, row = cell.y + part.row;
        BoardState::instance().underBoss.set(column, row, covered);
        // The fall map has its own copy of the cover, changed in the same step.
        FallMap::instance().setCover(column, row, covered);
    }
}

void Level::setUnderWall(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        const int column = cell.x + part.column, row = cell.y + part.row;
        BoardState::instance().underWall.set(column, row, covered);
        FallMap::instance().setGhostWall(column, row, covered);
    }
}

void Level::setUnderCurtain(Cell cell, const Footprint& footprint, Ref<Element> curtain) {
    // A curtain counts as a wall for the board and for falling. An empty reference therefore
    // clears the wall flags here and the stored curtains below.
    setUnderWall(cell, footprint, bool(curtain));
    for (const auto& part : footprint)
        BoardState::instance().curtains.set(cell.x + part.column, cell.y + part.row, curtain);
}

void Level::addFruit(Ref<Jewel> fruit) {
    if (fruit) levelData->fruits.push_back(fruit);
}

void Level::removeFruit(Ref<Jewel> fruit) { std::erase(levelData->fruits, fruit); }

}  // namespace engine
