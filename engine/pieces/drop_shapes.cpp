#include "engine/pieces/drop_shapes.h"

#include <algorithm>

#include "engine/core/power_up_type.h"
#include "engine/rules/match_finder.h"

namespace engine {

namespace {

using Cells = std::vector<Cell>;
using Usable = std::function<bool(Cell)>;

// Up to `count` cells in line with the anchor, first on one side, then on the other.
Cells arm(Cell anchor, Cell step, int count, const Usable& usable) {
    Cells cells;
    for (const Cell way : {step, Cell{-step.x, -step.y}})
        for (Cell cell = anchor + way; int(cells.size()) < count && usable(cell); cell = cell + way)
            cells.push_back(cell);
    return int(cells.size()) == count ? cells : Cells();
}

constexpr Cell up{0, 1}, left{-1, 0};
// The anchor is the upper left cell, the upper right, the lower left, the lower right.
constexpr Cell squares[4][3] = {{{1, 0}, {0, -1}, {1, -1}},
                                {{-1, 0}, {0, -1}, {-1, -1}},
                                {{1, 0}, {0, 1}, {1, 1}},
                                {{-1, 0}, {0, 1}, {-1, 1}}};

}  // namespace

std::vector<Cell> findDropShape(GameEnum::PowerUpType kind, Cell anchor, const Usable& usable) {
    using GameEnum::PowerUpType;
    Cells cells;
    if (kind == PowerUpType::line || kind == PowerUpType::colorBomb) {
        const int others = runFor(kind) - 1;
        cells = arm(anchor, up, others, usable);
        if (cells.empty()) cells = arm(anchor, left, others, usable);
    } else if (kind == PowerUpType::bomb) {
        cells = arm(anchor, up, 2, usable);
        const Cells across = arm(anchor, left, 2, usable);
        if (cells.empty() || across.empty()) return {};
        cells.insert(cells.end(), across.begin(), across.end());
    } else if (kind == PowerUpType::missile) {
        for (const auto& square : squares)
            if (cells.empty() && std::all_of(std::begin(square), std::end(square),
                                             [&](Cell offset) { return usable(anchor + offset); }))
                for (Cell offset : square) cells.push_back(anchor + offset);
    }
    if (!cells.empty()) cells.push_back(anchor);
    return cells;
}

}  // namespace engine
