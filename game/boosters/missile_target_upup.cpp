/*
 * Picks what a missile or dart strikes by sorting the board into lists of falling priority, built
 * afresh for every choice. FindTarget has scan walk the open cells; whatever they hold goes
 * through add, which turns away a target that already has enough missiles coming. An ordinary
 * missile then takes a random entry of the first list that isn't empty, while LINE and BOOM
 * missiles weigh candidates by how many other targets share their blast. The counts of missiles on
 * the way outlive a scan and change only through TargetMissileCountAdd and
 * TargetMissileCountRemove, so choosing a target doesn't reserve it.
 */
#include "game/boosters/missile_target_upup.h"

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/rules/grid.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/opening_colors.h"
#include "game/obstacles/covers/ele_retractable_curtain.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/ground/lawn_handle.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::missileType;

namespace {

constexpr size_t kindCount = 128;
// The table is created on the first call, so a MissileKind constructed during static
// initialisation finds it ready whatever the order of the source files.
std::array<const MissileKind*, kindCount>& kinds() {
    static std::array<const MissileKind*, kindCount> byType{};
    return byType;
}

// The cast is unchecked: the caller must know that the element is a Kw_Jewel. hitsLeft relies on
// this for targets without a hits function.
const Kw_Jewel& piece(const EleBase& element) { return static_cast<const Kw_Jewel&>(element); }
int hitPointsOf(const EleBase& element) { return piece(element).hitPoints(); }
int one(const EleBase&) { return 1; }

// Special pieces. One piece can be several of them.
struct PieceKind {
    bool (*fits)(const Kw_Jewel&);
    MissileKind::Hits hits;
    bool alsoHidden = false;  // behind what stops missiles
};
// Rows are tested independently, with no stop at the first match. A piece that is IsRandom and
// also has shell ice can therefore stand in the obstacles list twice, which doubles its chance in
// a random pick.
constexpr PieceKind pieceKinds[] = {
    {[](const Kw_Jewel& p) { return p.IsLilipad || p.isMysterBox || p.isSewageTank; }, hitPointsOf},
    {[](const Kw_Jewel& p) { return p.GetShellIceLevel() > 0; },
     [](const EleBase& e) { return piece(e).GetShellIceLevel(); }, true},
    {[](const Kw_Jewel& p) { return p.IsRandom; }, one},
    {[](const Kw_Jewel& p) {  // food for a squirrel
         return p.powerUpType() == GameEnum::powerUpType::POW &&
                !EleManager::Instance().all<EleBase>(itemType::DOG).empty();
     },
     one},
};

// A cell of type 0 is no place to strike. A cell under a ghost wall counts only when a curtain
// lies there too.
bool isOpen(int column, int row) {
    const KwMapData& map = KwMapData::Instance();
    return map.GetCellType(column, row) != 0 &&
           (!map.IsGhostWallCover(column, row) || map.GetRecurtainAtLocation(column, row));
}

// The level still wants pieces of that colour.
bool isWanted(std::string_view color) {
    const auto* target =
        findValue(KwMapData::Instance().targetInfoDict, GameEnumFunc::strToTargetType(color));
    // A colour that isn't among the level's targets gives null here and counts as not wanted, just
    // like a completed one.
    return target && !target->IsComplete();
}

bool isLastHitOfLarge(const Block& block) {
    return block.HitLives == 1 && block.itemConfig() && block.itemConfig()->GetNeedsGirds().size() > 1;
}

}  // namespace

MissileKind::MissileKind(std::initializer_list<itemType> types, Hits hits, MissileTier tier, Color makes,
                         Test endsMore, MissileTier risesTo)
    : hits(hits), tier(tier), makes(makes), endsMore(endsMore), risesTo(risesTo) {
    // Only the pointer is stored, so the kind has to live as long as anything looks it up. A later
    // kind for the same type replaces the earlier one.
    for (itemType type : types) kinds()[size_t(type)] = this;
}

const MissileKind* MissileKind::of(itemType type) {
    return size_t(type) < kindCount ? kinds()[size_t(type)] : nullptr;
}

// A crate is asked through hitsLeft; anything else passed in must be a Block, since that cast
// isn't checked.
int livesOf(const EleBase& block) {
    const auto* crate = dynamic_cast<const EleCrate*>(&block);
    return crate ? crate->hitsLeft() : static_cast<const Block&>(block).HitLives;
}

// --- what is there ---

int MissileTargetUPUP::hitsLeft(const MissileTargetUPSingle& target) {
    // An element that is gone or inactive in the tree has no hits left, and this must be settled
    // before its hits function is called on it.
    if (!target.element || !target.element->object().activeInTree()) return 0;
    if (target.hits) return target.hits(*target.element);
    return piece(*target.element).IsDestroyed ? 0 : 1;
}

void MissileTargetUPUP::add(MissileTier tier, MissileTargetUPSingle target) {
    // The comparison is strict: with 3 hits left and 2 missiles on the way the target is listed,
    // with 3 on the way it isn't. The target must hold an element, as the count dereferences it.
    if (hitsLeft(target) > GetTargetMissileCount(*target.element))
        this->tier(tier).push_back(std::move(target));
}

// One element can enter up to three lists. Something that makes blue pieces, say, is left out of
// its own tier once the level has enough blue, yet still goes to the collectors if blue is in
// collected_, and to risesTo if endsMore holds.
void MissileTargetUPUP::add(EleBase& element, KwVector2Int cell, itemType type) {
    const MissileKind* kind = MissileKind::of(type);
    if (!kind) return;
    if (!kind->makes || isWanted(GameEnumFunc::colorEnumToStr(kind->makes(element))))
        add(kind->tier, {&element, kind->hits, cell});
    if (kind->makes && isCollected(kind->makes(element)))
        add(MissileTier::collectors, {&element, kind->hits, cell});
    if (kind->endsMore && kind->endsMore(element)) add(kind->risesTo, {&element, kind->hits, cell});
}

void MissileTargetUPUP::addPiece(Kw_Jewel& jewel, bool coveredByBlock) {
    const KwVector2Int cell = jewel.GetCurPos();
    const bool reachable = jewel.CanBeMissileAttack();
    if (reachable && jewel.isNormal() && isWanted(jewel.color))
        add(MissileTier::obstacles, {&jewel, nullptr, cell});
    if (reachable && jewel.isNormal() && isCollected(GameEnumFunc::colorStrToEnum(jewel.color)))
        add(MissileTier::collectors, {&jewel, nullptr, cell});
    // This loop comes before the return for unreachable pieces because a row with alsoHidden, such
    // as the one for shell ice, applies to those as well.
    for (const PieceKind& kind : pieceKinds)
        if ((reachable || kind.alsoHidden) && kind.fits(jewel))
            add(MissileTier::obstacles, {&jewel, kind.hits, cell});
    if (!reachable) return;
    if (jewel.IsBlock())
        add(jewel, cell, jewel.itemConfig()->itemType);
    else if (!coveredByBlock && jewel.inView())
        add(jewel.isNormal() ? MissileTier::pieces : MissileTier::powerUps, {&jewel, nullptr, cell});
}

// The pieces that keep a fruit from falling.
void MissileTargetUPUP::addFruitRoute(Level& level, KwVector2Int cell) {
    std::vector<KwVector2Int> route;
    level.GetDropPosList(cell.x, cell.y, route);
    for (KwVector2Int next : route) {
        // The route is followed in the order GetDropPosList gives, and a ghost wall ends it:
        // pieces in later cells are not listed, even if they could be struck.
        if (KwMapData::Instance().IsGhostWallCover(next.x, next.y)) return;
        Kw_Jewel* jewel = level.GetJewel(next.x, next.y, false);
        if (jewel && jewel->CanBeMissileAttack() && (!jewel->IsSpecialJewel() || jewel->isMysterBox))
            add(MissileTier::ground, {jewel, nullptr, next});
    }
}

void MissileTargetUPUP::addBlock(Block& block, KwVector2Int cell) {
    add(block, cell, block.itemType);
    const MissileKind* kind = MissileKind::of(block.itemType);
    // Comparing with GetCurPos gives a large block a single entry among the last hits, however
    // many cells it covers. The cell aimed at is then a random one of its footprint.
    if (kind && block.GetCurPos() == cell && isLastHitOfLarge(block))  // in any of its cells
        add(MissileTier::lastHits, {&block, kind->hits, cell + block.itemConfig()->GetRandomCoords()});
}

void MissileTargetUPUP::addCell(Level& level, KwVector2Int cell, bool isLeavesSpread) {
    const KwMapData& map = KwMapData::Instance();
    const auto [c, r] = cell;
    // A curtain takes every hit on its cells.
    if (auto* curtain = dynamic_cast<EleRetractableCurtain*>(map.GetRecurtainAtLocation(c, r))) {
        // The curtain is entered only from the cell it reports as its position, so its other cells
        // add nothing. The return below keeps whatever lies behind it out of the lists.
        if (curtain->GetCurtainPos() == cell) add(*curtain, cell, itemType::RetractableCurtain);
        return;
    }
    if (EleCoverBase* cover = map.GetEleCoverBaseAtLocation(c, r); cover && cover->itemConfig())
        add(*cover, cell, cover->itemConfig()->itemType);
    if (Block* top = level.GetTopBlockAtLocation(c, r)) add(*top, cell, top->itemType);
    Kw_Jewel* jewel = level.GetJewel(c, r, false);
    if (jewel) addPiece(*jewel, level.GetBlockAtLocation(c, r));
    // Passing `one` instead of null matters beyond the count: preferPieces takes a null hits
    // function as the mark of a coloured piece, so a piece listed for its lawn doesn't push out
    // the makers.
    if (isLeavesSpread && jewel && jewel->CanBeMissileAttack() && LawnHandle::CanGrow(level, c, r))
        add(MissileTier::obstacles, {jewel, one, cell});
    if (Block* block = level.GetMiddleBlockAtLocation(c, r)) addBlock(*block, cell);
    if (UnderGroundEle* ground = map.GetUnderGroundAtLocation(c, r); ground && ground->itemConfig())
        add(*ground, cell, ground->itemConfig()->itemType);
}

// Whether what keeps it from falling is worth a missile.
bool MissileTargetUPUP::holdsFruit(const Level& level, KwVector2Int cell) const {
    const Kw_Jewel* jewel = level.GetJewel(cell.x, cell.y, false);
    const Block* top = level.GetTopBlockAtLocation(cell.x, cell.y);
    return jewel && jewel->IsFruit && !KwMapData::Instance().GetRecurtainAtLocation(cell.x, cell.y) &&
           (!top || GetTargetMissileCount(*top) >= top->HitLives);
}

void MissileTargetUPUP::scan(Level& level, bool isLeavesSpread) {
    for (List& tier : tiers_) tier.clear();
    // This has to be set before the cells are visited, because add and addPiece ask isCollected
    // while they sort.
    collected_ = OpeningColors::collectedIn(level);
    std::vector<KwVector2Int> fruits;
    for (int c = 0; c < level.Columns; ++c)
        for (int r = KwMapData::Instance().bottom; r <= KwMapData::Instance().top; ++r) {
            if (!isOpen(c, r)) continue;
            addCell(level, {c, r}, isLeavesSpread);
            if (holdsFruit(level, {c, r})) fruits.push_back({c, r});
        }
    for (KwVector2Int cell : fruits) addFruitRoute(level, cell);
    // Comes last, since it needs the finished obstacles list to tell whether a wanted piece is in
    // it.
    preferPieces();
}

// Pieces of the level's colours come before what would make more of them.
void MissileTargetUPUP::preferPieces() {
    List& obstacles = tier(MissileTier::obstacles);
    const auto isPiece = [](const MissileTargetUPSingle& target) { return !target.hits; };
    const auto makesPieces = [](const MissileTargetUPSingle& target) {
        const auto* block = dynamic_cast<const Block*>(target.element.get());
        const MissileKind* kind = block ? MissileKind::of(block->itemType) : nullptr;
        return kind && kind->makes;
    };
    // With one wanted piece and two makers listed, only the piece stays; without such a piece the
    // makers remain. Only makers that are Blocks are dropped, and their entries among the
    // collectors are untouched.
    if (std::ranges::any_of(obstacles, isPiece)) std::erase_if(obstacles, makesPieces);
}

// --- the choice ---

std::optional<MissileTargetUPSingle> MissileTargetUPUP::FindTarget(bool isLeavesSpread,
                                                                   const Missileinfo* missileinfo) {
    Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    if (!level) return {};
    scan(*level, isLeavesSpread);
    if (!missileinfo || (missileinfo->type != missileType::LINE && missileinfo->type != missileType::BOOM)) {
        // The order of the tiers in the array is the order of priority: a single entry in an
        // earlier tier beats any number in a later one.
        const auto first = std::ranges::find_if(tiers_, [](const List& t) { return !t.empty(); });
        if (first == tiers_.end()) return {};
        return (*first)[size_t(Random::shared().range(0, int(first->size())))];
    }
    using enum MissileTier;
    // A missile that spreads leaves needs no such list, as scan has already put the pieces where
    // lawn can grow among the obstacles.
    const List onLawn = isLeavesSpread ? List() : piecesOnLawn(*level);
    List all;
    for (MissileTier part : {ground, collectors, obstacles, walkers})
        all.insert(all.end(), tier(part).begin(), tier(part).end());
    // Power-ups and plain pieces serve only when nothing better exists, so they neither compete
    // with nor add to the score of real targets.
    if (all.empty() && onLawn.empty())
        for (MissileTier part : {powerUps, pieces})
            all.insert(all.end(), tier(part).begin(), tier(part).end());
    return mostDamage(all, onLawn, *level, *missileinfo);
}

MissileTargetUPUP::List MissileTargetUPUP::piecesOnLawn(const Level& level) {
    List found;
    for (int c = 0; c < level.Columns; ++c)
        for (int r = KwMapData::Instance().bottom; r <= KwMapData::Instance().top; ++r)
            if (Kw_Jewel* jewel = level.GetJewel(c, r, false);
                jewel && jewel->CanBeMissileAttack() && LawnHandle::GetLeavesSpreadAtLocation(level, c, r))
                found.push_back({jewel, one, {c, r}});
    return found;
}

// By the number of other targets that go with it.
std::optional<MissileTargetUPSingle> MissileTargetUPUP::mostDamage(const List& list, const List& onLawn,
                                                                   const Level& level,
                                                                   const Missileinfo& info) {
    Grid<bool> taken, takenOrFree;
    // The grid holds one flag a cell, so an element listed twice, or two targets in the same cell,
    // add only 1 to a neighbour's score.
    for (const auto& target : list) taken.set(target.cell.x, target.cell.y, true);
    if (!onLawn.empty())
        for (int c = 0; c < level.Columns; ++c)
            for (int r = 0; r < level.Rows; ++r)
                takenOrFree.set(c, r, taken.get(c, r) || LawnHandle::CanGrow(level, c, r));

    List best;
    int bestScore = 0;
    const auto weigh = [&](const MissileTargetUPSingle& target, const Grid<bool>& cells) {
        int score = 0;
        const auto [x, y] = target.cell;
        if (info.type == missileType::BOOM) {
            constexpr int reach = 2;
            // The blast is 5 by 5 cells without the middle, so a bomb scores 24 at most.
            for (int dx = -reach; dx <= reach; ++dx)
                for (int dy = -reach; dy <= reach; ++dy) score += (dx || dy) && cells.get(x + dx, y + dy);
        } else if (info.horizontal) {
            for (int c = 0; c < GameDefine::CACHE_COL; ++c) score += c != x && cells.get(c, y);
        } else {
            for (int r = 0; r < GameDefine::CACHE_ROW; ++r) score += r != y && cells.get(x, r);
        }
        // Scores of 1, 3, 3 and 2 leave the two targets with 3. As bestScore starts at 0, a target
        // with no neighbours still enters, and best stays empty only when both lists are.
        if (score > bestScore) best.clear(), bestScore = score;
        if (score == bestScore) best.push_back(target);
    };
    for (const auto& target : list) weigh(target, taken);
    // Pieces on lawn are scored on the grid that also holds cells where lawn can grow, yet compete
    // with the others on the same scale.
    for (const auto& target : onLawn) weigh(target, takenOrFree);
    if (best.empty()) return {};
    return best[size_t(Random::shared().range(0, int(best.size())))];
}

std::optional<KwVector2Int> MissileTargetUPUP::FindTargetLocation() const {
    const KwMapData& map = KwMapData::Instance();
    std::vector<KwVector2Int> cells;
    for (int c = 0; c < map.col; ++c)
        for (int r = map.bottom; r <= map.top; ++r)
            if (map.GetCellType(c, r) != 0) cells.push_back({c, r});
    if (cells.empty()) return {};
    return cells[size_t(Random::shared().range(0, int(cells.size())))];
}

// --- what is on its way ---

int MissileTargetUPUP::GetTargetMissileCount(const EleBase& target) const {
    for (const auto& [element, count] : inFlight_)
        if (element.get() == &target) return count;
    return 0;
}

void MissileTargetUPUP::TargetMissileCountAdd(EleBase& target) {
    // Elements are matched by identity, and each has one entry at most, so GetTargetMissileCount
    // can stop at the first match.
    for (auto& [element, count] : inFlight_)
        if (element.get() == &target) {
            ++count;
            return;
        }
    inFlight_.emplace_back(&target, 1);
}

void MissileTargetUPUP::TargetMissileCountRemove(const EleBase* target) {
    // The test itself counts down: an entry goes from 2 to 1 and stays, or from 1 to 0 and is
    // erased. Entries whose element no longer exists are swept out on the way, whichever target
    // was given.
    std::erase_if(inFlight_, [target](auto& flight) {
        return !flight.first || (flight.first.get() == target && --flight.second < 1);
    });
}

}  // namespace game
