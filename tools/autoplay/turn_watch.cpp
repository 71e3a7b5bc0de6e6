#include "tools/autoplay/turn_watch.h"

#include "engine/level/possible_swaps.h"

namespace tools {

void TurnWatch::rested(engine::Board& board, double now) {
    if (!swaps_.empty()) longest_ = std::max(longest_, now - movedAt_);
    swaps_.push_back(int(possibleSwaps(board).size()));
}

}  // namespace tools
