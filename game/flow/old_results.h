// A second record of the player's results, as older versions of the game kept it: scrambled numbers, for each
// level and each booster. Won levels write it; nothing in it changes what the player has.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"

namespace game::OldResults {

inline constexpr int lastLevel = 600, boosters = 10;

int bestScore(int level);
int starsOf(int level);
int booster(int number);

// More stars, or as many and a higher score, replace what is there; and how many boosters are left.
void save(int level, int stars, int score);

// "LEVEL,STARS,SCORE-LEVEL,STARS,SCORE...", each number scrambled. Answers how many of them were better than
// what is there; damaged ones are passed over.
int restoreProgress(std::string_view progressData);

}  // namespace game::OldResults
