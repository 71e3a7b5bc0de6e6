// What the player's finger did on the board.
#pragma once

#include "platform/base/geometry.h"

namespace engine {

enum class GestureKind { left, right, up, down, tap, doubleTap, escape, touch };

struct Gesture {
    GestureKind action{};
    platform::Vec2 touchPosition;  // where the press began, in pixels of the screen
};

}  // namespace engine
