#include "engine/pieces/upstream_paths.h"

#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/hooks.h"
#include "engine/pieces/move_des_data.h"

namespace engine {

namespace {

size_t at(KwVector2Int cell) { return size_t(cell.x * GameDefine::CACHE_ROW + cell.y); }

bool isEntry(KwVector2Int cell) {
    const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    return level && (level->HaveSpawn(cell.x, cell.y) || level->levData->IsInGravityDropList(cell.x, cell.y));
}

}  // namespace

std::vector<KwVector2Int> UpstreamPaths::find(KwVector2Int cell) {
    std::vector<KwVector2Int> path;
    if (!search(cell)) return path;
    for (path.push_back(cell); from_[at(cell)] != cell; path.push_back(cell)) cell = from_[at(cell)];
    return path;
}

// Straight upstream first, then along the slides by which pieces come in from the side. A cell is closed
// while it is searched, as gravity can run in rings.
bool UpstreamPaths::search(KwVector2Int cell) {
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(cell.x, cell.y);
    if (!link) return false;
    const size_t i = at(cell);
    if (reached_[i]) return true;
    if (closed_[i]) return false;
    closed_[i] = true;

    const auto comesFrom = [&](KwVector2Int from) {
        from_[i] = from;
        return reached_[i] = true;
    };
    const MoveDesData& map = MoveDesData::Instance();
    if (isEntry(cell)) return comesFrom(cell);
    if (link->pre && map.CanFall(link->pre->cell(), cell) && search(link->pre->cell()))
        return comesFrom(link->pre->cell());
    for (KwVector2Int offset : ChainItemInfo::GetSideOffset(ChainItemInfo::GetOppositeDir(link->dir)))
        if (map.CheckSideMoveOppositeVisiable(link->dir, cell, cell + offset) && search(cell + offset))
            return comesFrom(cell + offset);
    return false;
}

}  // namespace engine
