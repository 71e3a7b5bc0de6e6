#include "engine/pieces/drop_shapes.h"

#include <algorithm>

#include "engine/core/power_up_type.h"
#include "engine/rules/match_finder.h"

namespace engine {

namespace {

using Cells = std::vector<KwVector2Int>;
using Usable = std::function<bool(KwVector2Int)>;

// Up to `count` cells in line with the anchor, first on one side, then on the other.
Cells arm(KwVector2Int anchor, KwVector2Int step, int count, const Usable& usable) {
    Cells cells;
    for (const KwVector2Int way : {step, KwVector2Int{-step.x, -step.y}})
        for (KwVector2Int cell = anchor + way; int(cells.size()) < count && usable(cell); cell = cell + way)
            cells.push_back(cell);
    return int(cells.size()) == count ? cells : Cells();
}

constexpr KwVector2Int up{0, 1}, left{-1, 0};
// The anchor is the upper left cell, the upper right, the lower left, the lower right.
constexpr KwVector2Int squares[4][3] = {{{1, 0}, {0, -1}, {1, -1}},
                                        {{-1, 0}, {0, -1}, {-1, -1}},
                                        {{1, 0}, {0, 1}, {1, 1}},
                                        {{-1, 0}, {0, 1}, {-1, 1}}};

}  // namespace

std::vector<KwVector2Int> findDropShape(GameEnum::powerUpType kind, KwVector2Int anchor,
                                        const Usable& usable) {
    using GameEnum::powerUpType;
    Cells cells;
    if (kind == powerUpType::LINE || kind == powerUpType::WIND_MILL) {
        const int others = runFor(kind) - 1;
        cells = arm(anchor, up, others, usable);
        if (cells.empty()) cells = arm(anchor, left, others, usable);
    } else if (kind == powerUpType::BOMB) {
        cells = arm(anchor, up, 2, usable);
        const Cells across = arm(anchor, left, 2, usable);
        if (cells.empty() || across.empty()) return {};
        cells.insert(cells.end(), across.begin(), across.end());
    } else if (kind == powerUpType::MISSILE) {
        for (const auto& square : squares)
            if (cells.empty() && std::all_of(std::begin(square), std::end(square),
                                             [&](KwVector2Int offset) { return usable(anchor + offset); }))
                for (KwVector2Int offset : square) cells.push_back(anchor + offset);
    }
    if (!cells.empty()) cells.push_back(anchor);
    return cells;
}

}  // namespace engine
