#include "engine/pieces/static_jewel_manager.h"

#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"
#include "engine/pieces/upstream_paths.h"

namespace engine {

bool StaticJewelManager::isFree(KwVector2Int cell) const { return !pieces_.get(cell.x, cell.y).taken; }

void StaticJewelManager::RefreshJewelDic() {
    const KwMapData& board = KwMapData::Instance();
    const MoveDesData& map = MoveDesData::Instance();
    pieces_.fill({});
    for (int c = 0; c < board.col; ++c)
        for (int r = 0; r < board.row; ++r)
            if (const Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtCoordination, c, r, false))
                pieces_.set(c, r, {true, pieceColorByName(piece->color)});

    // The pieces on the way to an empty cell move up to fill it, in their order.
    UpstreamPaths paths;
    Grid<bool> done;
    for (int c = 0; c < board.col; ++c)
        for (int r = 0; r < board.row; ++r) {
            if (done.get(c, r) || !isFree({c, r}) || !map.IsEmptyWithOutJewel(c, r)) continue;
            const std::vector<KwVector2Int> path = paths.find({c, r});
            size_t filled = 0;
            for (KwVector2Int cell : path) {
                done.set(cell.x, cell.y, true);
                if (isFree(cell)) continue;
                const Place piece = pieces_.get(cell.x, cell.y);
                pieces_.set(cell.x, cell.y, {});
                const KwVector2Int target = path[filled++];
                pieces_.set(target.x, target.y, piece);
            }
        }
}

KwVector2Int StaticJewelManager::GetDropEndPos(KwVector2Int cell) const {
    const MoveDesData& map = MoveDesData::Instance();
    Grid<bool> seen;
    while (!seen.get(cell.x, cell.y)) {
        seen.set(cell.x, cell.y, true);
        const GravityInfo* link = KwMapData::Instance().GetGravityInfo(cell.x, cell.y);
        if (!link || !link->next || !isFree(link->next->cell())) break;
        if (map.CanFall(cell, link->next->cell()) &&
            map.IsEmptyWithOutJewel(link->next->col, link->next->row)) {
            cell = link->next->cell();
            continue;
        }
        for (KwVector2Int offset : ChainItemInfo::GetSideOffset(link->dir))
            if (const KwVector2Int side = cell + offset;
                isFree(side) && map.CheckSideMoveSkipJewel(cell, side)) {
                cell = side;
                break;
            }
    }
    return cell;
}

std::vector<std::string_view> StaticJewelManager::GetNeighbourColor(KwVector2Int cell) const {
    std::vector<std::string_view> colors;
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(cell.x, cell.y);
    if (!link) return colors;
    const KwVector2Int ahead = ChainItemInfo::GetNextOffset(link->dir);
    for (KwVector2Int offset : {KwVector2Int{-std::abs(ahead.y), -std::abs(ahead.x)},
                                KwVector2Int{std::abs(ahead.y), std::abs(ahead.x)}, ahead}) {
        const PieceColor color = pieces_.get(cell.x + offset.x, cell.y + offset.y).color;
        if (color != PieceColor::none &&
            std::find(colors.begin(), colors.end(), pieceColorName(color)) == colors.end())
            colors.push_back(pieceColorName(color));
    }
    return colors;
}

}  // namespace engine
