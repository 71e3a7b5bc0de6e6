// The swaps that the resting board allows, for scripts, developers and the level test. To ask changes
// nothing, not even the game's chances.
#pragma once

#include <string>
#include <vector>

#include "engine/core/cell.h"

namespace engine {

class Board;

struct PossibleSwap {
    Cell from, to;
    std::string use;  // "4 red make a missile", "bomb with line"
};

// Each once: pairs of power-ups first, then what makes a power-up. Power-ups also go off by a tap, and
// swapped with any neighbour, which isn't listed.
std::vector<PossibleSwap> possibleSwaps(Board& board);

}  // namespace engine
