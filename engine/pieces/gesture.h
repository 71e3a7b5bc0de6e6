// What the player's finger did on the board.
#pragma once

#include "platform/base/geometry.h"

namespace engine {

enum class Actions { Left, Right, Up, Down, Tap, DoubleTap, Escape, Touch };

struct Gesture {
    Actions action{};
    platform::Vec2 TouchPosition;  // where the press began, in pixels of the screen
};

}  // namespace engine
