// What windows and reports tell about a level before it is played: its moves, star scores and targets.
// Nothing is built or reset for it, unlike for a Level, which takes these numbers from here.
#pragma once

#include "engine/board/level_config.h"
#include "engine/board/level_target_info.h"

namespace engine {

struct LevelSummary {
    int LevelNumber = 0;
    int MaxMoves = 0;
    int TimeLimit = 0;  // seconds; above 0, the moves don't count
    int Score2Star = 0, Score3Star = 0;
    OrderedMap<GameEnum::TargetType, LevelTargetInfo> targetInfoDict;
    std::shared_ptr<N_LevelConfig> levConfig;  // none when the level can't be played; all else is 0 then

    explicit LevelSummary(int levelNumber,
                          GameEnum::levelCategory category = GameEnum::levelCategory::normal);
};

}  // namespace engine
