#include "tools/autoplay/empty_cells.h"

#include "engine/board/live_level.h"

namespace tools {

void EmptyCells::look(const engine::Board& board) {
    constexpr int forLong = 5;
    for (int column = 0; column < board.columns; ++column)
        for (int row = board.bottom; row <= board.top; ++row) {
            if (board.isEmpty(column, row)) continue;
            const bool isFull = board.jewelAt(column, row) || board.middleBlockAt(column, row) ||
                                board.topBlockAt(column, row);
            if (isFull) wasFull_.set(column, row, true);
            const int turns = isFull || !wasFull_.get(column, row) ? 0 : turns_.get(column, row) + 1;
            turns_.set(column, row, turns);
            if (turns < forLong || stayedEmpty_.get(column, row)) continue;
            stayedEmpty_.set(column, row, true);
            ++count_;
        }
}

}  // namespace tools
