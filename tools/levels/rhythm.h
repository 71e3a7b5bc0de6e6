// How long a level lasts, so that the road has a rhythm: the line "rhythm puzzle" in its source. The game
// itself doesn't need it; road_fit.h and level_test.h judge a level's moves by it.
#pragma once

#include <string_view>

namespace tools::levels {

struct Rhythm {
    std::string_view name;
    int fewest, most;  // moves
    int beside;        // so many per cent may the wins lie beside the road's curve, to keep to these moves
    int soonest;       // moves that a good player's median win takes at least: else it is over too soon
};

inline constexpr Rhythm rhythms[] = {
    {"usual", 12, 30, 0, 9},
    {"puzzle", 7, 12, 10, 0},
    {"breather", 10, 21, 10, 9},
    {"journey", 22, 30, 0, 9},
};

}  // namespace tools::levels
