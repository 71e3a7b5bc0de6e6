#include "engine/board/ghost.h"

#include "engine/board/live_level.h"
#include "platform/base/random.h"

namespace engine {

DESCRIBE(Ghost) {}

// It stays away from the outer columns and the top row, and leaves its own column and row.
Vec2 Ghost::chooseDestination() const {
    const Board& board = liveBoard();
    std::vector<Cell> cells;
    for (int c = 1; c <= board.columns - 2; ++c)
        for (int r = 0; r <= board.rows - 2; ++r)
            if (c != column && r != row && board.openJewelAt(c, r) && !board.isCellLocked(c, r) &&
                !board.isCovered(c, r))
                cells.push_back({c, r});
    if (cells.empty()) return {-1, -1};
    const Cell cell = cells[size_t(Random::shared().range(0, int(cells.size())))];
    return {float(cell.x), float(cell.y)};
}

}  // namespace engine
