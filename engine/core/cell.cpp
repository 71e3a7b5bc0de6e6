#include "engine/core/cell.h"

#include <algorithm>
#include <cmath>

namespace engine {

Cell cellAt(platform::Vec3 place) {
    return {int(std::floor(place.x + 0.5f)), int(std::floor(place.y + 0.5f))};
}

CellMath::CellBox CellMath::boxAround(std::span<const Cell> cells) {
    if (cells.empty()) return {};
    Cell low = cells[0], high = cells[0];
    for (Cell cell : cells) {
        low = {std::min(low.x, cell.x), std::min(low.y, cell.y)};
        high = {std::max(high.x, cell.x), std::max(high.y, cell.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
