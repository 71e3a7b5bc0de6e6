// The part of Level that tells what stands in a cell and whether pieces can come there.
#include "engine/board/block.h"
#include "engine/board/kw_ghost.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/level/robots.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/pieces/move_des_data.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/rope_check.h"

namespace engine {

namespace {

KwMapData& map() { return KwMapData::Instance(); }

Block* inViewOnly(Block* block) { return block && block->inView() ? block : nullptr; }

bool ropeOnWay(const GravityInfo& link) {
    return map().ExistRope() && isRopeOnGravityPath(link, [](KwVector2Int cell, bool horizontal) {
               return map().IsRopeExists(cell.x, cell.y, horizontal, true);
           });
}

}  // namespace

// --- obstacles and ghosts ---

Block* Level::GetMiddleBlockAtLocation(int col, int row) const {
    return inBoard(col, row) ? BlockMap.get(col, row).get() : nullptr;
}
Block* Level::GetTopBlockAtLocation(int col, int row) const {
    return inBoard(col, row) ? topBlockMap.get(col, row).get() : nullptr;
}
Block* Level::GetBlockAtLocation(int col, int row) const {
    Block* top = GetTopBlockAtLocation(col, row);
    return top ? top : GetMiddleBlockAtLocation(col, row);
}
Block* Level::GetMiddleBlockAtLocationInView(int col, int row) const {
    return inViewOnly(GetMiddleBlockAtLocation(col, row));
}
Block* Level::GetTopBlockAtLocationInView(int col, int row) const {
    return inViewOnly(GetTopBlockAtLocation(col, row));
}
Block* Level::GetBlockAtLocationInView(int col, int row) const {
    return inViewOnly(GetBlockAtLocation(col, row));
}
Block* Level::GetBlockAtPosition(Vec3 position) const {
    return GetBlockAtLocationInView(int(std::floor(position.x + 0.5f)), int(std::floor(position.y + 0.5f)));
}
Kw_Ghost* Level::GetGhostAtLocation(int col, int row) const {
    return inBoard(col, row) ? GhostMap.get(col, row).get() : nullptr;
}

void Level::SetBlockLocation(Block* block, int col, int row) {
    DeleteLocationFromDelaySetBlockList(col, row);
    BlockMap.set(col, row, block);
    MoveDesData::Instance().SetMiddleBlockMap(col, row, block != nullptr);
}
void Level::SetTopBlockLocation(Block* block, int col, int row) {
    topBlockMap.set(col, row, block);
    MoveDesData::Instance().SetTopBlockMap(col, row, block != nullptr);
}
void Level::SetGhostLocation(Kw_Ghost* ghost, int col, int row) { GhostMap.set(col, row, ghost); }

void Level::AddBlock(int id, int col, int row) {
    const auto item = LevelCell::CreateItem(id, col, row, AutoTestRobot::testing);
    if (item && item->block)
        EventSystem::Instance().PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", item->block, col, row);
}

void Level::AddLocationToDelaySetBlockList(int c, int r) {
    if (!IsExistDelaySetBlock(c, r)) _delaySetBlockCache.push_back(Utils::Coordinate2Int(c, r));
}
void Level::DeleteLocationFromDelaySetBlockList(int c, int r) {
    std::erase(_delaySetBlockCache, Utils::Coordinate2Int(c, r));
}
bool Level::IsExistDelaySetBlock(int c, int r) const {
    return std::ranges::find(_delaySetBlockCache, Utils::Coordinate2Int(c, r)) != _delaySetBlockCache.end();
}

// --- pieces ---

Kw_Jewel* Level::GetJewel(int col, int row, bool skipIceCover) const {
    const PoolManager* pool = PoolManager::Instance();
    return pool ? pool->GetJewelAtCoordination(col, row, skipIceCover) : nullptr;
}
Kw_Jewel* Level::GetJewelInView(int col, int row) const {
    Kw_Jewel* jewel = GetJewel(col, row, true);
    return jewel && jewel->inView() ? jewel : nullptr;
}

// --- the state of a cell ---

bool Level::IsEmpty(int col, int row) const {
    return levData->GetCellType(col, row) < int(GameEnum::cellType::NOINT);
}

bool Level::IsCellReachable(int col, int row) const {
    const Block* block = GetMiddleBlockAtLocation(col, row);
    return !IsEmpty(col, row) && (!block || block->CanBeDestroy());
}

bool Level::IsBeCover(int col, int row) const {
    return inBoard(col, row) && (map().isHidden(col, row) || GhostMap.get(col, row));
}

bool Level::IsCellLocked(int col, int row) const {
    return !inBoard(col, row) || IsBeCover(col, row) || GetBlockAtLocation(col, row) ||
           map().GetEleCoverBaseAtLocation(col, row);
}

bool Level::IsCoverByBlock(int col, int row) const {
    const Block* top = GetTopBlockAtLocation(col, row);
    return top && top->itemType != GameEnum::itemType::CHAIN;
}

bool Level::IsCellCanDrop(int col, int row) const {
    return inBoard(col, row) && !IsBeCover(col, row) && !GetBlockAtLocation(col, row);
}

bool Level::IsCellEmpty(int col, int row) const {
    const Kw_Jewel* jewel = GetJewel(col, row, true);
    if (jewel || MoveDesData::Instance().GetJewelFlag(col, row)) return jewel && jewel->ThroughTeleporter;
    return IsCellCanDrop(col, row) && !GetTrophyRejectFlag(col, row) && !IsEmpty(col, row);
}

bool Level::CanLeavesSpreadAtLocation(int col, int row) {
    return KwMapDataDelegate::Instance().CanLeavesSpreadAtLocationHander(*this, col, row);
}

void Level::SetTrophyRejectFlag(int c, int r, bool flag) {
    trophyRejectFlagMap.set(c, r, flag);
    MoveDesData::Instance().SetLockMap(c, r, flag);
}

// --- teleporters ---

Kw_Teleporter* Level::GetTeleporterAtLocation(int col, int row) const {
    return levData->GetTeleportes(col, row);
}
bool Level::HaveSpawn(int col, int row) const { return levData->HaveSpawn(col, row); }
bool Level::IsFruitDropLayer(int col, int row) const { return levData->GetIsGravityEnd(col, row); }
bool Level::TeleportersLanded() const { return levData->TeleportersLanded(); }
bool Level::HaveTeleporter(int col, int row) const { return GetTeleporterAtLocation(col, row); }
bool Level::HaveTeleporterEntrance(int col, int row) const {
    const Kw_Teleporter* end = GetTeleporterAtLocation(col, row);
    return end && end->entrance;
}
bool Level::HaveArriveTeleporter(int col, int row) const { return levData->HaveArriveTeleporter(col, row); }
Kw_Teleporter* Level::GetOutTeleporter(int col, int row) const {
    return HaveArriveTeleporter(col, row) ? GetTeleporterAtLocation(col, row) : nullptr;
}

// --- the way down ---

bool Level::AllowSideMoveGravity(int col, int row) const {
    if (!inBoard(col, row)) return false;
    return allowSideMoveGravity(map().GetGravityInfo(col, row), [this](const GravityInfo& link) {
        const int c = link.col, r = link.row;
        PathCell cell{.locked = IsEmpty(c, r) || IsCellLocked(c, r)};
        if (cell.locked) return cell;
        const Kw_Teleporter* exit = GetOutTeleporter(c, r);
        cell.spawner = HaveSpawn(c, r);
        cell.rope = ropeOnWay(link);
        cell.exit = exit;
        cell.exitFed = exit && exit->IsTargetHaveVisibleJewel();
        cell.piece = GetJewelInView(c, r);
        return cell;
    });
}

bool Level::GetMoveJewelInGravityPath(int col, int row) const {
    if (!inBoard(col, row)) return false;
    return getMoveJewelInGravityPath(map().GetGravityInfo(col, row), [this](const GravityInfo& link) {
        const int c = link.col, r = link.row;
        PathCell cell{.locked = IsCellLocked(c, r), .block = GetBlockAtLocation(c, r) != nullptr};
        if (cell.locked) return cell;
        cell.piece = GetJewel(c, r, true);
        cell.spawner = HaveSpawn(c, r);
        cell.rope = ropeOnWay(link);
        return cell;
    });
}

// --- targets and screens ---

LevelTargetInfo* Level::GetLevelTargetInfo(GameEnum::TargetType t) const {
    return findValue(map().targetInfoDict, t);
}
bool Level::IsLevelType(GameEnum::TargetType t) const { return GetLevelTargetInfo(t); }

bool Level::IsGetAllTarget() const {
    return std::ranges::all_of(map().targetInfoDict,
                               [](const auto& entry) { return entry.second.IsComplete(); });
}

std::vector<GameEnum::jewelColor> Level::GetTargetsColor() const {
    std::vector<GameEnum::jewelColor> colors;
    for (const auto& [kind, target] : map().targetInfoDict)
        if (const auto color = GameEnumFunc::GetJewelColorByTargetType(kind);
            color != GameEnum::jewelColor::NONE)
            colors.push_back(color);
    return colors;
}

bool Level::CheckMine() const {
    for (int c = 0; c < Columns; ++c)
        for (int r = 0; r < Rows; ++r)
            // Also below a wall or a boss.
            if (const Block* block = GetMiddleBlockAtLocation(c, r);
                block && block->inView_mulDiaply && block->IsBlockScreenSwitch())
                return true;
    return false;
}

bool Level::IsMulDisplay() const { return levConfig && levConfig->IsMulDisplay(); }

}  // namespace engine
