#include "engine/board/kw_map_data.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_config.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/base/random.h"
#include "platform/storage/settings.h"

namespace engine {

using GameEnum::cellType;
using GameEnum::itemDataType;
using GameEnum::itemType;

namespace {

constexpr std::string_view MAX_LEVEL_KEY = "max_level_key";

const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }

// Never leaves an element in its place.
void ShuffleNeighbors(std::vector<KwVector2Int>& cells) {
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
        const int stretch = count / number, end = i == number - 1 ? count : (i + 1) * stretch;
        picked.push_back(candidates[size_t(Random::shared().range(i * stretch, end))]);
    }
    return picked;
}

}  // namespace

void KwMapData::Init(int pId, int c, int r) {
    id = pId;
    col = c, row = r;
    ropeDict.clear();
    underGroundMap.fill({});
    coverMap.fill({});
    laidElements.clear();
    ClearGravityInfo();
    enableNoContinuousDrop = false;
    _lastDropColor.clear();
}

void KwMapData::Reset() {
    ++generation;
    allowMove = true;
    isDyeShooting = hitingAll = hitingAllByBigWindmill = false;
    IsEffectBombTime = shakeOrbWaitTimeBoo = false;
    eventCountSkipJewelUpdate = eventCountSkipJewelSwip = eventCountSkipNoMoveCheck = flyingEleCount = 0;
    pauses = IsFly = ejectCount = ejectIndex = visiableMoveCount = dropDecayNum = 0;
    dropGravityInfoList.clear();
    activeBooster.clear();
    hintManagerVisiable = false;
}

GameEnum::GameModes KwMapData::gameMode() const {
    using enum GameEnum::GameModes;
    return pauses > 0 && (gameMode_ == Play || gameMode_ == Hint) ? Paused : gameMode_;
}

void KwMapData::setGameMode(GameEnum::GameModes mode) {
    // A mode that is set belongs to nobody, and the next one to set another would end the pause.
    if (mode == GameEnum::GameModes::Paused) throw std::logic_error("a level is paused by a PauseHold");
    gameMode_ = mode;
}

bool KwMapData::isDoubleMissile() const { return hooks().IsDoubleMissile(); }

int KwMapData::GetSavedMaxLevel() const { return Settings::shared().getInt(MAX_LEVEL_KEY, -1); }

void KwMapData::SetMaxLevel(int level) {
    maxLevel = level;
    Settings::shared().setInt(MAX_LEVEL_KEY, level);
}

int KwMapData::GetCellType(int c, int r) const { return levConfig ? levConfig->GetCellType(c, r) : 0; }

bool KwMapData::IsEmpty(int c, int r) const { return GetCellType(c, r) < int(cellType::NOINT); }

void KwMapData::AddGravityInfo(GravityInfo& link) {
    gravityDict.insert({Utils::Coordinate2Int(link.cell()), &link});
    _gravityMap.set(link.col, link.row, &link);
}

void KwMapData::ClearGravityInfo() {
    gravityDict.clear();
    _gravityMap.fill(nullptr);
}

bool KwMapData::HaveTeleportesEntrance(int c, int r) const {
    const auto isEntrance = [&](itemDataType layer, bool bothWays) {
        const auto& item = levConfig->GetItemConfigInGird(layer, c, r);
        return item && item->itemType == itemType::TELEPORTER &&
               (item->lev == 0 || (bothWays && item->lev == 2));
    };
    return levConfig && (isEntrance(itemDataType::drop, false) || isEntrance(itemDataType::trans, true));
}

bool KwMapData::IsGhostWallCover(int c, int r) const { return ghostWallCover.get(c, r); }

EleCoverBase* KwMapData::GetEleCoverBaseAtLocation(int c, int r) const {
    return onBoard(c, r) ? coverMap.get(c, r).get() : nullptr;
}
void KwMapData::SetEleCoverBaseAtLocation(int c, int r, EleCoverBase* ele) {
    if (onBoard(c, r)) coverMap.set(c, r, ele);
}
UnderGroundEle* KwMapData::GetUnderGroundAtLocation(int c, int r) const {
    return onBoard(c, r) ? underGroundMap.get(c, r).get() : nullptr;
}
void KwMapData::SetUnderGroundAtLocation(int c, int r, UnderGroundEle* ele) {
    if (onBoard(c, r)) underGroundMap.set(c, r, ele);
}
EleBase* KwMapData::GetRecurtainAtLocation(int c, int r) const {
    return onBoard(c, r) ? ReCurtainCover.get(c, r).get() : nullptr;
}

Rope* KwMapData::GetRope(int c, int r, bool horizontal) const {
    if (ropeDict.empty() || !onBoard(c, r)) return nullptr;
    const Ref<Rope>* rope = findValue(ropeDict, Utils::RopeCoordinate2Int(c, r, horizontal));
    return rope ? rope->get() : nullptr;
}

Rope* KwMapData::GetRopeInView(int c, int r, bool horizontal) const {
    Rope* rope = GetRope(c, r, horizontal);
    return rope && rope->inView ? rope : nullptr;
}

bool KwMapData::RemoveRope(int c, int r, bool horizontal) {
    return ropeDict.erase(Utils::RopeCoordinate2Int(c, r, horizontal)) > 0;
}

bool KwMapData::IsRopeExists(int c, int r, bool horizontal, bool checkWaitingforDestroy) const {
    const Rope* rope = GetRope(c, r, horizontal);
    return rope && !(checkWaitingforDestroy && rope->waitForDestroy);
}

bool KwMapData::ExistRopeWhichCanBeHitted(KwVector2Int p1, KwVector2Int p2) const {
    const KwVector2Int step = p2 - p1;
    if (std::abs(step.x) + std::abs(step.y) != 1) return false;
    const KwVector2Int owner = step.x + step.y > 0 ? p1 : p2;
    const Rope* rope = GetRope(owner.x, owner.y, step.x == 0);
    return rope && rope->canBeHit();
}

Kw_Jewel* KwMapData::GetJewelInView(int c, int r) const {
    return askPieces(&PoolManager::GetJewelAtCoordinationInView, c, r, true);
}

Block* KwMapData::GetTopBlockAtLocationInView(int c, int r) const {
    Block* block = askLevel(&Level::GetTopBlockAtLocation, c, r);
    return block && block->inView() ? block : nullptr;
}

bool KwMapData::GetLeavesSpreadAtLocationBomb(int c, int r) const {
    return hooks().GetLeavesSpreadNumHander() < 1 || hooks().Level_GetLeavesSpreadAtLocation(c, r);
}

std::vector<Ref<Kw_Jewel>> KwMapData::GetRandomNonePowerUpJewelList2(int number, std::string_view outColor) {
    std::vector<Ref<Kw_Jewel>> candidates;
    for (int c = 0; c < col; ++c)
        for (int r = 0; r < row; ++r) {
            if (GetEleCoverBaseAtLocation(c, r)) continue;
            const Block* top = askLevel(&Level::GetTopBlockAtLocation, c, r);
            if (top && top->itemType != itemType::CHAIN) continue;
            if (Kw_Jewel* jewel = GetJewelInView(c, r); jewel && jewel->CanBeTrophyTarget(outColor))
                candidates.push_back(jewel);
        }
    auto picked = pickSpread(candidates, number);
    for (const auto& jewel : picked) jewel->IsEjecting = true;
    return picked;
}

bool KwMapData::GetRandomEmptyCell(int number, std::vector<KwVector2Int>& resultCell) const {
    std::vector<KwVector2Int> candidates;
    for (int c = 0; c < col; ++c)
        for (int r = bottom; r <= std::min(top, row - 1); ++r)
            if (askLevel(&Level::IsCellEmpty, c, r) && !askLevel(&Level::IsBeCover, c, r) &&
                !GetEleCoverBaseAtLocation(c, r))
                candidates.push_back({c, r});
    resultCell = pickSpread(candidates, number);
    return !candidates.empty();
}

std::vector<KwVector2Int> KwMapData::GetNeighborCells(int c, int r, bool cross) const {
    std::vector<KwVector2Int> cells;
    for (KwVector2Int offset : std::span(GameDefine::NEIGHBOR_OFFSET_9).first(cross ? 8 : 4))
        if (onBoard(c + offset.x, r + offset.y)) cells.push_back(KwVector2Int{c, r} + offset);
    ShuffleNeighbors(cells);
    return cells;
}

std::vector<KwVector2Int> KwMapData::GetNeighborCellsBombDiamond(int pColumn, int pRow, bool big) const {
    std::vector<KwVector2Int> cells;
    const int reach = big ? 3 : 2;
    for (int dy = reach; dy >= -reach; --dy)
        for (int dx = -reach; dx <= reach; ++dx)
            if ((dx || dy) && onBoard(pColumn + dx, pRow + dy)) cells.push_back({pColumn + dx, pRow + dy});
    ShuffleNeighbors(cells);
    return cells;
}

int KwMapData::CreateCenterToSides(std::span<const KwVector2Int> seeds, WaveMap& jewels) {
    constexpr int size = 11, farthest = 17;
    jewels = {};
    std::vector<KwVector2Int> ring;
    const auto reach = [&](KwVector2Int cell, int number) {
        if (cell.x < 0 || cell.x >= size || cell.y < 0 || cell.y >= size) return;
        int& known = jewels[size_t(cell.x)][size_t(cell.y)];
        if (known) return;
        known = number;
        ring.push_back(cell);
    };
    for (KwVector2Int seed : seeds) reach(seed, 1);
    int number = 1;
    while (number < farthest) {
        const auto last = std::exchange(ring, {});
        for (KwVector2Int cell : last)
            for (KwVector2Int offset : GameDefine::NEIGHBOR_OFFSET) reach(cell + offset, number + 1);
        if (ring.empty()) break;
        ++number;
    }
    return number;
}

bool KwMapData::CheckTarget(GameEnum::TargetType tt) const {
    const Level* level = hooks().GetLevelHander();
    if (!level || !level->levConfig) return false;
    return std::ranges::any_of(level->levConfig->targetList, [&](const N_TargetConfig& target) {
        return target.GetRealTargetId() == int(tt) + GameDefine::TARGET_ID_OFFSET;
    });
}

bool KwMapData::IsJumperLock(KwVector2Int pos) const {
    return std::ranges::find(_jumperLock, pos) != _jumperLock.end();
}
void KwMapData::AddJumperLock(KwVector2Int pos) {
    if (!IsJumperLock(pos)) _jumperLock.push_back(pos);
}
void KwMapData::RemoveJumperLock(KwVector2Int pos) { std::erase(_jumperLock, pos); }

void KwMapData::AddJumperLockCell(int c, int r) {
    if (!Grid<int>::inside(c, r)) return;
    _jumperLockGirds.set(c, r, _jumperLockGirds.get(c, r) + 1);
    ++_jumperLockGirdCount;
}

void KwMapData::RemoveJumperLockCell(int c, int r) {
    if (IsJumperLockCell(c, r)) {
        _jumperLockGirds.set(c, r, _jumperLockGirds.get(c, r) - 1);
        --_jumperLockGirdCount;
    }
    if (!IsJumperLockCellExist()) EventSystem::Instance().PushEvent("PROCESS_MATCH");
}

void KwMapData::ClearJumperLockCell() {
    _jumperLockGirds.fill(0);
    _jumperLockGirdCount = 0;
}

void KwMapData::AddColorToDropColorDict(int c, int r, GameEnum::jewelColor color) {
    if (enableNoContinuousDrop) _lastDropColor[Utils::Coordinate2Int(c, r)] = color;
}

GameEnum::jewelColor KwMapData::GetLastDropColor(int c, int r) const {
    const auto* color = findValue(_lastDropColor, Utils::Coordinate2Int(c, r));
    return enableNoContinuousDrop && color ? *color : GameEnum::jewelColor::NONE;
}

void KwMapData::RemoveLastDropColor(int c, int r) { _lastDropColor.erase(Utils::Coordinate2Int(c, r)); }

}  // namespace engine
