// What the player, or a tester, uses on the board of a running level with the next tap.
#pragma once

#include "engine/core/enum_names.h"

namespace engine {

// clang-format off
GAME_ENUM(Booster,
    none = 0, hammer = 1, cross = 2, glove = 3, shuffle = 4,
    // Of testers: what a piece becomes.
    lineAcross = 5, lineUpright = 6, bomb = 7, colorBomb = 8, missile = 9, dye = 10, dynamite = 11, lilyPad = 12,
    red = 13, yellow = 14, blue = 15, green = 16, pink = 17, orange = 18)
// clang-format on

}  // namespace engine
