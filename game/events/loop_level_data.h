// What the player has of crown levels, which come without end beside the map's road. They can't be entered
// yet: here is what the window before a level shows of them.
#pragma once

#include "engine/core/stored_value.h"

namespace game {

class LoopLevelData {
  public:
    engine::Stored<int> crownCount{"LoopLevel_CrownCount"};
    engine::Stored<int> curLevelID{"LoopLevel_CurLevelID", -1};  // the level to be played; -1 for none yet
    engine::Stored<int> curLevelIndex{"LoopLevel_CurLevelIndex", 1};
    // The round that is played, from 0, and the latest one that was begun; -1 before the first.
    engine::Stored<int> curPoolIndex{"LoopLevel_CurPoolIndex", -1};
    engine::Stored<int> poolIndexEntered{"LoopLevel_poolIndexEntered", -1};
    int passLevelAddCrownNum = 0;  // crowns of the last level that the map has yet to show

    void Reset() {
        for (engine::Stored<int>* value :
             {&crownCount, &curLevelID, &curLevelIndex, &curPoolIndex, &poolIndexEntered})
            value->reset();
    }

    // Crowns on the way to the next reward: those won and those needed. None without rewards.
    struct Way {
        int done = 0, all = 0;
    };
    Way nextAward;
};

}  // namespace game
