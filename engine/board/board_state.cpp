/*
 * Keeps the changing state of a level: its mode and counters, the ropes and layers by cell, the
 * ways of pieces, and the cells that jumpers hold. init sets the size and empties layers and
 * links, while reset puts the counters and flags of play back to their start. Questions about
 * blocks and pieces are passed on to the live level and its pool, and a few others to the hooks.
 * On top of these it picks random cells and pieces for effects. Ways and jumper holds are each
 * stored in two forms that must change together, which is why they have their own functions for
 * adding and clearing.
 */
#include "engine/board/board_state.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_config.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/player.h"
#include "engine/pieces/jewel.h"
#include "platform/base/random.h"
#include "platform/storage/settings.h"

namespace engine {

using GameEnum::CellLayer;
using GameEnum::CellType;
using GameEnum::ItemType;

namespace {

constexpr std::string_view maxLevelKey = "max_level_key";

const BoardHooks& hooks() { return BoardHooks::instance(); }

// Never leaves an element in its place.
void shuffleNeighbors(std::vector<Cell>& cells) {
    // The upper end of the range is excluded, so an element swaps only with one before it. Two
    // cells therefore always change places, and a list of one or none is left alone.
    for (int i = int(cells.size()) - 1; i > 0; --i)
        std::swap(cells[size_t(i)], cells[size_t(Random::shared().range(0, i))]);
}

// One from each of `number` equal stretches of the list, or all of them when there are fewer.
template <class T>
std::vector<T> pickSpread(const std::vector<T>& candidates, int number) {
    const int count = int(candidates.size());
    if (count < number) return candidates;
    std::vector<T> picked;
    for (int i = 0; i < number; ++i) {
        // The last stretch also takes the remainder. For 10 candidates and 3 picks, a stretch is 3
        // and the picks come from 0 to 2, 3 to 5 and 6 to 9, so no candidate is picked twice. A
        // number of 0 never gets to the division.
        const int stretch = count / number, end = i == number - 1 ? count : (i + 1) * stretch;
        picked.push_back(candidates[size_t(Random::shared().range(i * stretch, end))]);
    }
    return picked;
}

}  // namespace

void BoardState::init(int pId, int c, int r) {
    id = pId;
    columns = c, rows = r;
    ropeDict.clear();
    underGroundMap.fill({});
    coverMap.fill({});
    laidElements.clear();
    // Empties the map and the grid of links together; one alone would leave pointers to links of
    // the level before.
    clearGravityInfo();
    enableNoContinuousDrop = false;
    lastDropColors_.clear();
}

void BoardState::reset() {
    // Counted up instead of set back, so a number noted before the reset no longer equals the
    // current one.
    ++generation;
    allowMove = true;
    dyeInAir = hittingAll = hittingAllByBigWindmill = false;
    powerUpPairFires = shakeOrbWaitTimeBoo = false;
    fallHolds = swapHolds = noMoveCheckHolds = flyingEleCount = 0;
    pauses = thingsInAir = ejectCount = ejectIndex = validMoveCount = dropDecayNum = 0;
    dropGravityInfoList.clear();
    activeBooster.clear();
    lessonIsOpen = false;
}

GameEnum::GameModes BoardState::gameMode() const {
    using enum GameEnum::GameModes;
    // Paused is worked out here and never stored. Play and Hint are hidden while at least one
    // pause counts and show again at 0; other modes show through a pause.
    return pauses > 0 && (gameMode_ == Play || gameMode_ == Hint) ? Paused : gameMode_;
}

void BoardState::setGameMode(GameEnum::GameModes mode) {
    // A mode that is set belongs to nobody, and the next one to set another would end the pause.
    if (mode == GameEnum::GameModes::Paused) throw std::logic_error("a level is paused by a PauseHold");
    gameMode_ = mode;
}

bool BoardState::isDoubleMissile() const { return hooks().isDoubleMissile(); }

// -1 means that no level has been saved yet.
int BoardState::savedMaxLevel() const { return Settings::shared().getInt(maxLevelKey, -1); }

void BoardState::setMaxLevel(int level) {
    // The player, this object and the saved settings each hold the number, so all three are
    // written together.
    Player::lastLevel = maxLevel = level;
    Settings::shared().setInt(maxLevelKey, level);
}

int BoardState::cellType(int c, int r) const { return levelConfig ? levelConfig->cellType(c, r) : 0; }

// Types below open mean that there is no cell. Without a level file cellType answers 0 for each
// cell.
bool BoardState::isEmpty(int c, int r) const { return cellType(c, r) < int(CellType::open); }

void BoardState::addGravityInfo(GravityInfo& link) {
    // Map and grid keep only the address, so the link must stay where it is until
    // clearGravityInfo.
    gravityDict.insert({Utils::cellKey(link.cell()), &link});
    gravityMap_.set(link.column, link.row, &link);
}

void BoardState::clearGravityInfo() {
    gravityDict.clear();
    gravityMap_.fill(nullptr);
}

bool BoardState::hasTeleporterEntrance(int c, int r) const {
    const auto isEntrance = [&](CellLayer layer, bool bothWays) {
        const auto& item = levelConfig->itemAt(layer, c, r);
        // Level 0 is an entrance on both layers, level 2 only on the trans layer.
        return item && item->itemType == ItemType::TELEPORTER &&
               (item->level == 0 || (bothWays && item->level == 2));
    };
    // The file must be tested first, because isEntrance reads it without asking.
    return levelConfig && (isEntrance(CellLayer::drop, false) || isEntrance(CellLayer::trans, true));
}

bool BoardState::isUnderWall(int c, int r) const { return underWall.get(c, r); }

Cover* BoardState::coverAt(int c, int r) const { return onBoard(c, r) ? coverMap.get(c, r).get() : nullptr; }
void BoardState::setCover(int c, int r, Cover* ele) {
    // A cell off the board is ignored without notice, just as coverAt answers none for it.
    if (onBoard(c, r)) coverMap.set(c, r, ele);
}
GroundElement* BoardState::underGroundAt(int c, int r) const {
    return onBoard(c, r) ? underGroundMap.get(c, r).get() : nullptr;
}
void BoardState::setUnderGround(int c, int r, GroundElement* ele) {
    if (onBoard(c, r)) underGroundMap.set(c, r, ele);
}
Element* BoardState::curtainAt(int c, int r) const {
    return onBoard(c, r) ? curtains.get(c, r).get() : nullptr;
}

Rope* BoardState::ropeAt(int c, int r, bool horizontal) const {
    if (ropeDict.empty() || !onBoard(c, r)) return nullptr;
    const Ref<Rope>* rope = findValue(ropeDict, Utils::ropeKey(c, r, horizontal));
    return rope ? rope->get() : nullptr;
}

Rope* BoardState::ropeInViewAt(int c, int r, bool horizontal) const {
    Rope* rope = ropeAt(c, r, horizontal);
    return rope && rope->inView ? rope : nullptr;
}

bool BoardState::removeRope(int c, int r, bool horizontal) {
    return ropeDict.erase(Utils::ropeKey(c, r, horizontal)) > 0;
}

bool BoardState::hasRope(int c, int r, bool horizontal, bool onlyLasting) const {
    const Rope* rope = ropeAt(c, r, horizontal);
    // With onlyLasting, a rope that waits for its destruction counts as gone, although ropeAt
    // still finds it.
    return rope && !(onlyLasting && rope->waitForDestroy);
}

bool BoardState::hasRopeToHit(Cell p1, Cell p2) const {
    const Cell step = p2 - p1;
    // Only direct neighbours share an edge; the same cell twice or a diagonal step has no rope
    // between.
    if (std::abs(step.x) + std::abs(step.y) != 1) return false;
    // A rope belongs to the lower or left cell of the two, as the edge above it or on its right.
    // From (3, 4) to (3, 5) the step is (0, 1), the owner (3, 4) and the rope horizontal; the way
    // back has the step (0, -1) and finds the same owner.
    const Cell owner = step.x + step.y > 0 ? p1 : p2;
    const Rope* rope = ropeAt(owner.x, owner.y, step.x == 0);
    return rope && rope->canBeHit();
}

Jewel* BoardState::jewelInViewAt(int c, int r) const {
    return askPieces(&JewelPool::jewelInViewAt, c, r, true);
}

Block* BoardState::topBlockInViewAt(int c, int r) const {
    Block* block = askLevel(&Level::topBlockAt, c, r);
    return block && block->inView() ? block : nullptr;
}

bool BoardState::bombSpreadsLeavesAt(int c, int r) const {
    // While there are no leaves at all, each cell answers true; as soon as there are some, only
    // the cells that have them do.
    return hooks().leavesCount() < 1 || hooks().hasLeavesAt(c, r);
}

std::vector<Ref<Jewel>> BoardState::pickTrophyTargets(int number, PieceColor outColor) {
    std::vector<Ref<Jewel>> candidates;
    for (int c = 0; c < columns; ++c)
        for (int r = 0; r < rows; ++r) {
            if (coverAt(c, r)) continue;
            const Block* top = askLevel(&Level::topBlockAt, c, r);
            // A piece below a chain may still be picked, one below any other top block may not.
            if (top && top->itemType != ItemType::CHAIN) continue;
            if (Jewel* jewel = jewelInViewAt(c, r); jewel && jewel->canBeTrophyTarget(outColor))
                candidates.push_back(jewel);
        }
    // The candidates were gathered column by column, so equal stretches of the list spread the
    // picks from left to right.
    auto picked = pickSpread(candidates, number);
    // Marked before the list is handed out, so the pieces already count as ejecting when the
    // caller gets them. Nothing here takes the mark back.
    for (const auto& jewel : picked) jewel->isEjecting = true;
    return picked;
}

bool BoardState::pickEmptyCells(int number, std::vector<Cell>& resultCell) const {
    std::vector<Cell> candidates;
    for (int c = 0; c < columns; ++c)
        for (int r = bottom; r <= std::min(top, rows - 1); ++r)
            if (askLevel(&Level::isCellEmpty, c, r) && !askLevel(&Level::isCovered, c, r) && !coverAt(c, r))
                candidates.push_back({c, r});
    // Replaces what was in the list. There may be fewer cells than asked for, and the answer only
    // tells whether there was any candidate.
    resultCell = pickSpread(candidates, number);
    return !candidates.empty();
}

std::vector<Cell> BoardState::neighborCells(int c, int r, bool cross) const {
    std::vector<Cell> cells;
    // With cross the first eight offsets are used, otherwise the first four.
    for (Cell offset : std::span(GameDefine::allNeighborOffsets).first(cross ? 8 : 4))
        if (onBoard(c + offset.x, r + offset.y)) cells.push_back(Cell{c, r} + offset);
    shuffleNeighbors(cells);
    return cells;
}

std::vector<Cell> BoardState::bombCells(int column, int row, bool big) const {
    std::vector<Cell> cells;
    // A big bomb reaches 3 cells each way, 48 cells without its own; a small one 2, which makes
    // 24. At the edge there are fewer: from the corner (0, 0) a small one gets 8.
    const int reach = big ? 3 : 2;
    for (int dy = reach; dy >= -reach; --dy)
        for (int dx = -reach; dx <= reach; ++dx)
            if ((dx || dy) && onBoard(column + dx, row + dy)) cells.push_back({column + dx, row + dy});
    shuffleNeighbors(cells);
    return cells;
}

// Spreads ring by ring: seeds get 1, their neighbours 2, and so on up to 17. Cells that are not
// reached keep 0. Without usable seeds the answer is still 1.
int BoardState::numberWaves(std::span<const Cell> seeds, WaveMap& jewels) {
    constexpr int size = 11, farthest = 17;
    jewels = {};
    std::vector<Cell> ring;
    const auto reach = [&](Cell cell, int number) {
        if (cell.x < 0 || cell.x >= size || cell.y < 0 || cell.y >= size) return;
        int& known = jewels[size_t(cell.x)][size_t(cell.y)];
        // The first number stays. As the rings go outwards in order, it is the one from the
        // nearest seed, and a seed given twice enters the ring once.
        if (known) return;
        known = number;
        ring.push_back(cell);
    };
    for (Cell seed : seeds) reach(seed, 1);
    int number = 1;
    while (number < farthest) {
        // The old ring is moved out first, because reach appends to ring while the loop goes
        // through the old one.
        const auto last = std::exchange(ring, {});
        for (Cell cell : last)
            for (Cell offset : GameDefine::neighborOffsets) reach(cell + offset, number + 1);
        // Leaves before counting on, so the answer is the last number that a cell really got.
        if (ring.empty()) break;
        ++number;
    }
    return number;
}

bool BoardState::isLevelTarget(GameEnum::TargetType tt) const {
    const Level* level = hooks().level();
    if (!level || !level->levelConfig) return false;
    return std::ranges::any_of(level->levelConfig->targetList, [&](const TargetConfig& target) {
        // The file counts its targets from an offset, which has to be added to the type before
        // comparing.
        return target.realTargetId() == int(tt) + GameDefine::targetIdOffset;
    });
}

bool BoardState::isJumperLock(Cell pos) const {
    return std::ranges::find(jumperLock_, pos) != jumperLock_.end();
}
void BoardState::addJumperLock(Cell pos) {
    if (!isJumperLock(pos)) jumperLock_.push_back(pos);
}
void BoardState::removeJumperLock(Cell pos) { std::erase(jumperLock_, pos); }

void BoardState::addJumperLockCell(int c, int r) {
    if (!Grid<int>::inside(c, r)) return;
    // A count, not a flag, since several jumpers may hold the same cell: after two holds and one
    // release it is still held. The total rises along with it, so hasJumperLocks needs no search.
    jumperLockCells_.set(c, r, jumperLockCells_.get(c, r) + 1);
    ++jumperLockCellCount_;
}

void BoardState::removeJumperLockCell(int c, int r) {
    if (isJumperLockCell(c, r)) {
        jumperLockCells_.set(c, r, jumperLockCells_.get(c, r) - 1);
        --jumperLockCellCount_;
    }
    // Matching is asked for again once the last hold is gone. This also happens when the given
    // cell wasn't held, as long as no other hold is left.
    if (!hasJumperLocks()) EventSystem::instance().send("PROCESS_MATCH");
}

void BoardState::clearJumperLockCell() {
    // Drops all holds at once, without the event that a last release sends.
    jumperLockCells_.fill(0);
    jumperLockCellCount_ = 0;
}

void BoardState::setLastDropColor(int c, int r, PieceColor color) {
    // Colours are noted only while the setting is on; init turns it off and forgets them.
    if (enableNoContinuousDrop) lastDropColors_[Utils::cellKey(c, r)] = color;
}

PieceColor BoardState::lastDropColor(int c, int r) const {
    const auto* color = findValue(lastDropColors_, Utils::cellKey(c, r));
    // With the setting off, colours noted earlier are not reported, though they stay stored.
    return enableNoContinuousDrop && color ? *color : PieceColor::none;
}

void BoardState::removeLastDropColor(int c, int r) { lastDropColors_.erase(Utils::cellKey(c, r)); }

}  // namespace engine
