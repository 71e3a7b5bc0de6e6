// Finds the moves, or the time, and the scores for stars with which levels keep to the curve of the road:
// `./play --fit-levels 21-80`. A casual and a good player play each level with more and fewer moves until the
// share that they win is that of its place; with --write the level's file gets what was found.
#pragma once

#include <optional>
#include <vector>

namespace tools {

// Per cent: first tries won, and how many of the wins have at most three moves left.
struct RoadPlace {
    int casual, good, close;
};
// None for levels that keep their moves: the first ones, and those beside the road.
std::optional<RoadPlace> placeOnRoad(int level, bool hard, bool againstTime = false);

struct RoadFit {
    std::vector<int> levels;
    int runs = 150;  // of each player
    bool writes = false;

    int start() const;  // the program's exit status
};

}  // namespace tools
