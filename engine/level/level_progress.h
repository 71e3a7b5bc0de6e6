// How much of a level is still to be done: what is left of its targets, and the samples of that amount at
// fixed points of the moves. They tell who nearly won, for the report of the level and for the game's help.
#pragma once

#include <string>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace engine {

class Board;

class LevelProgress {
  public:
    using Targets = OrderedMap<GameEnum::TargetType, int>;

    // Counts what is left on the board of each target; set by the game, which also fills the three tables.
    static inline Targets (*targetsLeft)(Board& board) = nullptr;
    static inline Targets targetsLeftNow;
    static inline std::vector<GameEnum::TargetType> targetList;
    static inline OrderedMap<GameEnum::ItemType, int> obstaclesLeft;  // obstacles that also count

    static void countTargets(Board& board);
    static int amountLeftOf(GameEnum::TargetType t);  // -1 when the level has no such target
    static int amountLeft();                          // all that is left, in the running level

    // 0: at the start; 1 to 4: when 80, 60, 40 and 20 % of the moves are left; then at 3, 1 and 0 moves.
    // -1 where none was taken.
    // They are kept in LevelRun::workLeft.
    static void noteSample(int curMove, int maxMove);
    static std::string samplesText();

  private:
    static inline Targets targets_;
};

}  // namespace engine
