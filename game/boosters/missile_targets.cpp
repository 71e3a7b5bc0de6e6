/*
 * Finds the best thing on the board for a missile to hit, given what it carries. A scan refills
 * the tiers from the live board, and findTarget either draws at random from the highest tier in
 * use or, for line and boom loads, hands several tiers to mostDamage to compare their blasts. In
 * between, add weighs the hits a target has left against the missiles booked for it in inFlight_.
 * That booking is left to addInFlight and removeInFlight, so a second findTarget without it may
 * return the same target again.
 */
#include "game/boosters/missile_targets.h"

#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/jewel.h"
#include "engine/rules/grid.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/opening_colors.h"
#include "game/obstacles/covers/retractable_curtain.h"
#include "game/obstacles/crate.h"
#include "game/obstacles/ground/lawns.h"
#include "items/curtain_type.h"
#include "items/mysteryBox_type.h"
#include "items/squirrel_type.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;
using GameEnum::MissileType;

namespace {

// Types must be below this to be registered; of answers null for one from here up, which the
// callers treat as nothing to strike.
constexpr size_t kindCount = 128;
std::array<const MissileKind*, kindCount>& kinds() {
    static std::array<const MissileKind*, kindCount> byType{};
    return byType;
}

const Jewel& piece(const Element& element) { return static_cast<const Jewel&>(element); }
int hitPointsOf(const Element& element) { return piece(element).hitPoints(); }
int one(const Element&) { return 1; }

// Special pieces. One piece can be several of them.
struct PieceKind {
    bool (*fits)(const Jewel&);
    MissileKind::Hits hits;
    bool alsoHidden = false;  // behind what stops missiles
};
// A falling piece that leavesBelow is kept out of the first row; holdsFruit picks out such pieces
// instead, and the scan then targets what lies under them. The ice row supplies its own count, so
// a piece with ice level 2 is listed until two missiles are on the way.
constexpr PieceKind pieceKinds[] = {
    {[](const Jewel& p) { return p.fallingKind() && !p.leavesBelow(); }, hitPointsOf},
    {[](const Jewel& p) { return p.iceLevel() > 0; }, [](const Element& e) { return piece(e).iceLevel(); },
     true},
    {[](const Jewel& p) { return p.isColorBubble; }, one},
    {[](const Jewel& p) {  // food for a squirrel
         return p.powerUp() == GameEnum::PowerUpType::paw &&
                !Elements::live().all<Element>(ItemTypes::squirrel).empty();
     },
     one},
};

bool isOpen(int column, int row) {
    const Board& board = liveBoard();
    // A wall hides its cell from missiles unless a curtain is there, in which case addCell deals
    // with the curtain alone.
    return board.cellType(column, row) != 0 &&
           (!board.isUnderWall(column, row) || board.curtainAt(column, row));
}

// The level still wants pieces of that colour.
bool isWanted(PieceColor color) {
    const auto* target = findValue(liveLevel().run.targets, targetOf(color));
    // Both a colour without a target in this run and one whose target is complete come out as
    // false.
    return target && !target->isComplete();
}

bool isLastHitOfLarge(const Block& block) {
    // True only for a block of two or more cells with one life left. One without a config has no
    // known footprint and is passed over.
    return block.livesLeft == 1 && block.itemConfig() && block.itemConfig()->footprintCells().size() > 1;
}

}  // namespace

MissileKind::MissileKind(std::initializer_list<ItemType> types, Hits hits, MissileTier tier, Color makes,
                         Test endsMore, MissileTier risesTo)
    : hits(hits), tier(tier), makes(makes), endsMore(endsMore), risesTo(risesTo) {
    // Constructing a kind is what registers it: the table keeps a bare pointer to this object, so
    // it must not be a temporary or be moved afterwards.
    for (ItemType type : types) kinds()[size_t(type)] = this;
}

const MissileKind* MissileKind::of(ItemType type) {
    return size_t(type) < kindCount ? kinds()[size_t(type)] : nullptr;
}

int livesOf(const Element& block) {
    const auto* crate = dynamic_cast<const Crate*>(&block);
    // The fallback cast is unchecked, so the argument has to be a Crate or some other Block.
    return crate ? crate->hitsLeft() : static_cast<const Block&>(block).livesLeft;
}

// --- what is there ---

int MissileTargets::hitsLeft(const MissileTarget& target) {
    if (!target.element || !target.element->object().activeInTree()) return 0;
    if (target.hits) return target.hits(*target.element);
    // Without a hits function the element must be a Jewel. It takes one hit, or none once its
    // clearing has been claimed, so a piece about to vanish draws no missile.
    return piece(*target.element).claims.clearing ? 0 : 1;
}

bool MissileTargets::isCollected(engine::PieceColor color) const {
    return std::ranges::find(collected_, color) != collected_.end();
}

void MissileTargets::add(MissileTier tier, MissileTarget target) {
    // Every tier is filled through this test, which is what spreads a volley: a block with 2 lives
    // is listed with one missile coming and dropped with two, as long as each missile has been
    // booked.
    if (hitsLeft(target) > missilesOnWayTo(*target.element)) this->tier(tier).push_back(std::move(target));
}

void MissileTargets::add(Element& element, Cell cell, ItemType type) {
    const MissileKind* kind = MissileKind::of(type);
    if (!kind) return;
    // A kind that makes nothing passes at once. For the others the wanted test goes through
    // plainOr with red as the fallback, whereas the collectors test below takes the made colour as
    // it is.
    if (!kind->makes || isWanted(plainOr(kind->makes(element), PieceColor::red)))
        add(kind->tier, {&element, kind->hits, cell});
    if (kind->makes && isCollected(kind->makes(element)))
        add(MissileTier::collectors, {&element, kind->hits, cell});
    // Adds to the entry in the kind's own tier instead of replacing it, so the element can be
    // found in either.
    if (kind->endsMore && kind->endsMore(element)) add(kind->risesTo, {&element, kind->hits, cell});
}

void MissileTargets::addPiece(Jewel& jewel, bool coveredByBlock) {
    const Cell cell = jewel.currentCell();
    const bool reachable = jewel.canBeMissileTarget();
    if (reachable && jewel.isPlainPiece() && isWanted(jewel.color))
        add(MissileTier::obstacles, {&jewel, nullptr, cell});
    if (reachable && jewel.isPlainPiece() && isCollected(jewel.color))
        add(MissileTier::collectors, {&jewel, nullptr, cell});
    for (const PieceKind& kind : pieceKinds)
        if ((reachable || kind.alsoHidden) && kind.fits(jewel))
            add(MissileTier::obstacles, {&jewel, kind.hits, cell});
    // Only now are unreachable pieces dropped, as the table above may still accept them for their
    // ice.
    if (!reachable) return;
    if (jewel.isFallingObstacle())
        add(jewel, cell, jewel.itemConfig()->itemType);
    else if (!coveredByBlock && jewel.inView())
        add(jewel.isPlainPiece() ? MissileTier::pieces : MissileTier::powerUps, {&jewel, nullptr, cell});
}

// The pieces that keep a fruit from falling.
void MissileTargets::addFruitRoute(Board& board, Cell cell) {
    // The cells come from addFallCells and are taken in its order. Everything from the first
    // walled cell on is ignored, since the loop returns there and doesn't just skip it.
    std::vector<Cell> route;
    board.addFallCells(cell.x, cell.y, route);
    for (Cell next : route) {
        if (liveBoard().isUnderWall(next.x, next.y)) return;
        Jewel* jewel = board.jewelAt(next.x, next.y);
        if (jewel && jewel->canBeMissileTarget() && (jewel->isPiece() || jewel->isOf(ItemTypes::mysteryBox)))
            add(MissileTier::ground, {jewel, nullptr, next});
    }
}

void MissileTargets::addBlock(Block& block, Cell cell) {
    add(block, cell, block.itemType);
    const MissileKind* kind = MissileKind::of(block.itemType);
    // Other cells of the same block fail the comparison with currentCell, so it gets one entry
    // here. Its aim is drawn anew in each scan, as randomOffset is added to the cell.
    if (kind && block.currentCell() == cell && isLastHitOfLarge(block))  // in any of its cells
        add(MissileTier::lastHits, {&block, kind->hits, cell + block.itemConfig()->randomOffset()});
}

void MissileTargets::addCell(Board& board, Cell cell, bool spreadsLeaves) {
    const auto [c, r] = cell;
    // A curtain takes every hit on its cells.
    if (auto* curtain = dynamic_cast<RetractableCurtain*>(board.curtainAt(c, r))) {
        // A curtain over several cells is listed once, at the cell it wants to be aimed at. All
        // its cells return early, so pieces and blocks under it are never offered.
        if (curtain->cellToAimAt() == cell) add(*curtain, cell, ItemTypes::curtain);
        return;
    }
    if (Cover* cover = board.coverAt(c, r); cover && cover->itemConfig())
        add(*cover, cell, cover->itemConfig()->itemType);
    if (Block* top = board.topBlockAt(c, r)) add(*top, cell, top->itemType);
    Jewel* jewel = board.jewelAt(c, r);
    if (jewel) addPiece(*jewel, board.blockAt(c, r));
    // The piece may already be listed by addPiece; this further entry stands for the lawn and
    // carries `one`, so preferPieces doesn't mistake it for a wanted piece.
    if (spreadsLeaves && jewel && jewel->canBeMissileTarget() && Lawns::canGrow(board, c, r))
        add(MissileTier::obstacles, {jewel, one, cell});
    if (Block* block = board.middleBlockAt(c, r)) addBlock(*block, cell);
    if (GroundElement* ground = board.groundAt(c, r); ground && ground->itemConfig())
        add(*ground, cell, ground->itemConfig()->itemType);
}

// Whether what keeps it from falling is worth a missile.
bool MissileTargets::holdsFruit(const Board& board, Cell cell) const {
    const Jewel* jewel = board.jewelAt(cell.x, cell.y);
    const Block* top = board.topBlockAt(cell.x, cell.y);
    return jewel && jewel->leavesBelow() && !liveBoard().curtainAt(cell.x, cell.y) &&
           (!top || missilesOnWayTo(*top) >= top->livesLeft);
}

void MissileTargets::scan(Board& board, bool spreadsLeaves) {
    // Entries of the last scan may refer to things that have since been cleared or moved, so
    // nothing is carried over except the bookings in inFlight_.
    for (List& tier : tiers_) tier.clear();
    collected_ = OpeningColors::collectedIn(board);
    std::vector<Cell> fruits;
    for (int c = 0; c < board.columns; ++c)
        for (int r = liveBoard().bottom; r <= liveBoard().top; ++r) {
            if (!isOpen(c, r)) continue;
            addCell(board, {c, r}, spreadsLeaves);
            if (holdsFruit(board, {c, r})) fruits.push_back({c, r});
        }
    // The fruits are gathered first and their routes added after the walk; preferPieces follows
    // because it judges the obstacles as a whole.
    for (Cell cell : fruits) addFruitRoute(board, cell);
    preferPieces();
}

// Pieces of the level's colours come before what would make more of them.
void MissileTargets::preferPieces() {
    List& obstacles = tier(MissileTier::obstacles);
    // A null hits function is what marks a plain wanted piece. Iced or otherwise special pieces
    // carry one and so don't displace the makers.
    const auto isPiece = [](const MissileTarget& target) { return !target.hits; };
    const auto makesPieces = [](const MissileTarget& target) {
        const auto* block = dynamic_cast<const Block*>(target.element.get());
        const MissileKind* kind = block ? MissileKind::of(block->itemType) : nullptr;
        return kind && kind->makes;
    };
    if (std::ranges::any_of(obstacles, isPiece)) std::erase_if(obstacles, makesPieces);
}

// --- the choice ---

std::optional<MissileTarget> MissileTargets::findTarget(bool spreadsLeaves, const MissileInfo& load) {
    Board* board = builtBoard();
    if (!board) return {};
    scan(*board, spreadsLeaves);
    if (load.type != MissileType::line && load.type != MissileType::boom) {
        // Tiers are searched in the order of MissileTier, so moving an enumerator changes what
        // missiles prefer.
        const auto first = std::ranges::find_if(tiers_, [](const List& t) { return !t.empty(); });
        if (first == tiers_.end()) return {};
        return (*first)[size_t(Random::shared().range(0, int(first->size())))];
    }
    using enum MissileTier;
    const List onLawn = spreadsLeaves ? List() : piecesOnLawn(*board);
    List all;
    // A target may be in several of these tiers and is then copied more than once. That raises its
    // chance in a tie but not its score.
    for (MissileTier part : {ground, collectors, obstacles, walkers})
        all.insert(all.end(), tier(part).begin(), tier(part).end());
    // The fallback goes in two steps: the others tier is used only if the four above and the lawn
    // gave nothing, and power-ups and pieces only if that is empty as well.
    if (onLawn.empty() && all.empty()) all = tier(others);
    if (onLawn.empty() && all.empty())
        for (MissileTier part : {powerUps, pieces})
            all.insert(all.end(), tier(part).begin(), tier(part).end());
    return mostDamage(all, onLawn, *board, load);
}

MissileTargets::List MissileTargets::piecesOnLawn(const Board& board) {
    List found;
    for (int c = 0; c < board.columns; ++c)
        for (int r = liveBoard().bottom; r <= liveBoard().top; ++r)
            if (Jewel* jewel = board.jewelAt(c, r);
                jewel && jewel->canBeMissileTarget() && Lawns::leavesSpreadAt(board, c, r))
                found.push_back({jewel, one, {c, r}});
    return found;
}

// By the number of other targets that go with it.
std::optional<MissileTarget> MissileTargets::mostDamage(const List& list, const List& onLawn,
                                                        const Board& board, const MissileInfo& info) {
    Grid<bool> taken, takenOrFree;
    for (const auto& target : list) taken.set(target.cell.x, target.cell.y, true);
    // The second grid is needed only for pieces on lawn. It joins the listed targets with the
    // cells where lawn can grow, within the rows between bottom and top.
    if (!onLawn.empty())
        for (int c = 0; c < board.columns; ++c)
            for (int r = liveBoard().bottom; r <= liveBoard().top; ++r)
                takenOrFree.set(c, r, taken.get(c, r) || Lawns::canGrow(board, c, r));

    List best;
    int bestScore = 0;
    const auto weigh = [&](const MissileTarget& target, const Grid<bool>& cells) {
        int score = 0;
        const auto [x, y] = target.cell;
        if (info.type == MissileType::boom) {
            constexpr int reach = 2;
            // The middle cell is left out, so a target doesn't count itself: one with two others
            // within two cells each way, diagonals included, scores 2.
            for (int dx = -reach; dx <= reach; ++dx)
                for (int dy = -reach; dy <= reach; ++dy) score += (dx || dy) && cells.get(x + dx, y + dy);
        } else if (info.horizontal) {
            // A line load takes in its whole row, or its whole column in the other case, without
            // regard to distance or to what stands between.
            for (int c = 0; c < GameDefine::maxColumns; ++c) score += c != x && cells.get(c, y);
        } else {
            for (int r = 0; r < GameDefine::maxRows; ++r) score += r != y && cells.get(x, r);
        }
        // A higher score throws out all earlier candidates, an equal one joins them. With 0, 2, 2
        // the last two are left to chance; if all score 0, every candidate stays in the draw.
        if (score > bestScore) best.clear(), bestScore = score;
        if (score == bestScore) best.push_back(target);
    };
    for (const auto& target : list) weigh(target, taken);
    for (const auto& target : onLawn) weigh(target, takenOrFree);
    if (best.empty()) return {};
    return best[size_t(Random::shared().range(0, int(best.size())))];
}

std::optional<Cell> MissileTargets::findTargetLocation() const {
    const Board& board = liveBoard();
    std::vector<Cell> cells;
    for (int c = 0; c < board.columns; ++c)
        for (int r = board.bottom; r <= board.top; ++r)
            if (board.cellType(c, r) != 0) cells.push_back({c, r});
    if (cells.empty()) return {};
    return cells[size_t(Random::shared().range(0, int(cells.size())))];
}

// --- what is on its way ---

int MissileTargets::missilesOnWayTo(const Element& target) const {
    // Looks for the very same object; one that was never booked has no entry and gives 0.
    for (const auto& [element, count] : inFlight_)
        if (element.get() == &target) return count;
    return 0;
}

void MissileTargets::addInFlight(Element& target) {
    for (auto& [element, count] : inFlight_)
        if (element.get() == &target) {
            ++count;
            return;
        }
    // The first missile creates the entry with a count of 1; later ones only raise it, which keeps
    // one entry per element.
    inFlight_.emplace_back(&target, 1);
}

void MissileTargets::removeInFlight(const Element* target) {
    std::erase_if(inFlight_, [target](auto& flight) {
        // The order of the tests matters: an entry whose element is gone is erased without
        // comparing, and the count drops only for the given target. A null target therefore lowers
        // no count and just clears such dead entries.
        return !flight.first || (flight.first.get() == target && --flight.second < 1);
    });
}

}  // namespace game
