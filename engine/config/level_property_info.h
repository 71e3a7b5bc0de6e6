// What the table of level properties says about a level; it replaces what the level's own file says.
#pragma once

#include "engine/core/game_enum.h"

namespace engine {

struct LevelPropertyInfo {
    int id;
    int score2, score3;                    // for two and three stars
    int easyStep, normalStep, hardStep;    // moves at each difficulty
    GameEnum::LevelDifficulty difficulty;  // the level's grade
};

}  // namespace engine
