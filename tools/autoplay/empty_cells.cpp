#include "tools/autoplay/empty_cells.h"

#include "engine/board/board_state.h"
#include "engine/board/level.h"

namespace tools {

void EmptyCells::look(const engine::Level& level) {
    constexpr int forLong = 5;
    const engine::BoardState& board = engine::BoardState::instance();
    for (int column = 0; column < level.columns; ++column)
        for (int row = board.bottom; row <= board.top; ++row) {
            if (level.isEmpty(column, row)) continue;
            const bool isFull = level.jewelAt(column, row, false) || level.middleBlockAt(column, row) ||
                                level.topBlockAt(column, row);
            if (isFull) wasFull_.set(column, row, true);
            const int turns = isFull || !wasFull_.get(column, row) ? 0 : turns_.get(column, row) + 1;
            turns_.set(column, row, turns);
            if (turns < forLong || stayedEmpty_.get(column, row)) continue;
            stayedEmpty_.set(column, row, true);
            ++count_;
        }
}

}  // namespace tools
