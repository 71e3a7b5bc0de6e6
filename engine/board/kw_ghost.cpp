#include "engine/board/kw_ghost.h"

#include "engine/board/ask_board.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"
#include "platform/base/random.h"

namespace engine {

DESCRIBE(Kw_Ghost) {}

// It stays away from the outer columns and the top row, and leaves its own column and row.
Vec2 Kw_Ghost::GetDestination() const {
    const KwMapData& map = KwMapData::Instance();
    std::vector<KwVector2Int> cells;
    for (int c = 1; c <= map.col - 2; ++c)
        for (int r = 0; r <= map.row - 2; ++r)
            if (c != column && r != row && askPieces(&PoolManager::GetJewelAtCoordination, c, r, true) &&
                !askLevel(&Level::IsCellLocked, c, r) && !askLevel(&Level::IsBeCover, c, r))
                cells.push_back({c, r});
    if (cells.empty()) return {-1, -1};
    const KwVector2Int cell = cells[size_t(Random::shared().range(0, int(cells.size())))];
    return {float(cell.x), float(cell.y)};
}

}  // namespace engine
