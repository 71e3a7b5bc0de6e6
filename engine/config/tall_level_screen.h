// One screen of a level that is taller than one.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/game_enum.h"

namespace engine {

struct TallLevelScreen {
    int bottom = 0, top = 0;  // rows, both in view
    GameEnum::TallLevelScreenType type{};

    TallLevelScreen() = default;
    TallLevelScreen(int newBottom, int newTop, GameEnum::TallLevelScreenType t)
        : bottom(newBottom), top(newTop), type(t) {}
    explicit TallLevelScreen(std::string_view s);  // all 0 when it isn't three numbers
    std::string toString() const;                  // "0,8,1"
};

}  // namespace engine
