#include "engine/core/cell.h"

#include <algorithm>

namespace engine::DataProcess {

CellBox GetRect(std::span<const KwVector2Int> cells) {
    if (cells.empty()) return {};
    KwVector2Int low = cells[0], high = cells[0];
    for (KwVector2Int cell : cells) {
        low = {std::min(low.x, cell.x), std::min(low.y, cell.y)};
        high = {std::max(high.x, cell.x), std::max(high.y, cell.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine::DataProcess
