// Notes while a level is played how many swaps the player could choose from, and how long he waited after a
// move until the board rested.
#pragma once

#include <vector>

namespace engine {
class Board;
}

namespace tools {

class TurnWatch {
  public:
    void rested(engine::Board& board, double now);  // whenever it is the player's turn
    void moved(double now) { movedAt_ = now; }

    int swapsAtFirst() const { return swaps_.empty() ? 0 : swaps_.front(); }
    int swapsInTheMiddle() const { return swaps_.empty() ? 0 : swaps_[swaps_.size() / 2]; }
    double longestCascade() const { return longest_; }  // in seconds

  private:
    std::vector<int> swaps_;  // at each turn
    double movedAt_ = 0, longest_ = 0;
};

}  // namespace tools
