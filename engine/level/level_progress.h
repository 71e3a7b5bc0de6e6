// How much of a level is still to be done: what is left of its targets, and the samples of that amount at
// fixed points of the moves. They tell who nearly won, for the report of the level and for the game's help.
#pragma once

#include <string>

#include "engine/board/of_level.h"
#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace engine {

class LevelProgress {
  public:
    struct Work : OfLevel<Work> {
        OrderedMap<GameEnum::TargetType, int> targets;
        OrderedMap<GameEnum::ItemType, int> obstacles;  // that also count
    };
    // Counts what is left on the board; set by the game.
    static inline Work (*workLeft)(Board& board) = nullptr;

    static void countTargets(Board& board);
    static int amountLeftOf(GameEnum::TargetType t);  // -1 when the level has no such target
    static int amountLeft();                          // all that is left, in the running level

    // 0: at the start; 1 to 4: when 80, 60, 40 and 20 % of the moves are left; then at 3, 1 and 0 moves.
    // -1 where none was taken.
    // They are kept in LevelRun::workLeft.
    static void noteSample(int curMove, int maxMove);
    static std::string samplesText();
};

}  // namespace engine
