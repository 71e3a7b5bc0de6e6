// Settings of levels that play themselves, and how the kinds of moves are ranked among hints. Developers
// change them; they are kept like the player's data.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class AiManager : public engine::Singleton<AiManager> {
  public:
    // A run over several levels.
    engine::Stored<int> LevelStart{"level_start", 1}, LevelEnd{"level_end", 10};
    engine::Stored<int> LevelLoop{"level_looptimes", 1};  // how often
    engine::Stored<int> LevelFail{"level_failtimes", 3};  // failures allowed for each level

    // Moves of kinds 1 and 5 come first among hints, of 6 last, all others between them by chance.
    engine::Stored<int> MatchType1{"line_5_priority", 2};       // five in a line
    engine::Stored<int> MatchType2{"angle_5_priority", 3};      // crossing lines
    engine::Stored<int> MatchType3{"line_4_priority", 4};       // four in a line
    engine::Stored<int> MatchType5{"effect_swap_priority", 1};  // a pair of power-ups
    engine::Stored<int> MatchType6{"line_3_priority", 6};       // three in a line
    static constexpr int MatchType7 = 7;                        // a square

    // While levels play themselves: each is won with its first move, to see only how it ends.
    static inline bool DirectPassLevel = false;

    // Tells the board, at the start and after a change.
    void initData() const;
};

}  // namespace game
