// Finds the cells that nothing comes into any more once their piece or obstacle is gone, while a level is
// played: below what is too wide, or behind arrows that lead elsewhere.
#pragma once

#include "engine/rules/grid.h"

namespace engine {
class Board;
}

namespace tools {

class EmptyCells {
  public:
    void look(const engine::Board& board);  // whenever it is the player's turn
    // Those that were empty for five turns in a row.
    int count() const { return count_; }

  private:
    engine::Grid<int> turns_;  // for which a cell is empty that was full before
    engine::Grid<bool> wasFull_, stayedEmpty_;
    int count_ = 0;
};

}  // namespace tools
