// Settings of levels that play themselves, and how the kinds of moves are ranked among hints. Developers
// change them; they are kept like the player's data.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class SelfPlaySettings : public engine::Singleton<SelfPlaySettings> {
  public:
    // A run over several levels.
    engine::Stored<int> firstLevel{"level_start", 1}, lastLevel{"level_end", 10};
    engine::Stored<int> rounds{"level_looptimes", 1};         // how often
    engine::Stored<int> triesPerLevel{"level_failtimes", 3};  // failures allowed for each level

    // Moves of kinds 1 and 5 come first among hints, of 6 last, all others between them by chance.
    engine::Stored<int> fiveInLinePriority{"line_5_priority", 2};        // five in a line
    engine::Stored<int> anglePriority{"angle_5_priority", 3};            // crossing lines
    engine::Stored<int> fourInLinePriority{"line_4_priority", 4};        // four in a line
    engine::Stored<int> powerUpPairPriority{"effect_swap_priority", 1};  // a pair of power-ups
    engine::Stored<int> threeInLinePriority{"line_3_priority", 6};       // three in a line
    static constexpr int squarePriority = 7;                             // a square

    // While levels play themselves: each is won with its first move, to see only how it ends.
    static inline bool winsWithFirstMove = false;

    // Tells the board, at the start and after a change.
    void initData() const;
};

}  // namespace game
