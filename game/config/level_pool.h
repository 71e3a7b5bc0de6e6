// Levels that are drawn instead of played in their order, as those of crown levels and of the tower: what
// their tables have in common.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "platform/base/random.h"

namespace game {

// A column "LevelPool": "9501-9505,9510" names six levels. Each counts once; words that name none are left
// out.
std::vector<int> levelIdsOf(std::string_view pool);

// How likely each difficulty is.
struct DifficultyWeights {
    int easyProb = 0, normalProb = 0, hardProb = 0;

    // Without any weight the level is hard.
    engine::GameEnum::LevelDifficulty drawDifficulty(
        platform::Random& random = platform::Random::shared()) const;
};

}  // namespace game
