// How far a piece moves in a frame on the way to its cell: it gains speed, keeps its distance to the piece
// ahead on the same path, and waits while another one is still in its way. Plain numbers, used by
// jewel_fall.cpp for every piece that falls.
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/base/geometry.h"

namespace engine {

using platform::Vec2;

// One step in the direction, in cells.
constexpr Cell stepOf(GameEnum::Direction8 dir) {
    constexpr Cell steps[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}, {-1, 1}, {-1, -1}, {1, 1}, {1, -1}};
    return steps[int(dir)];
}

constexpr bool isDiagonal(GameEnum::Direction8 dir) { return int(dir) >= int(GameEnum::Direction8::leftUp); }

// Speeds are in cells a second and negative, whatever the direction.
struct FallingPiece {
    Vec2 position;
    float velocity = 0;
    Cell cell;  // where it goes
    GameEnum::Direction8 dir{};
    float restart = -4;  // the speed from which it starts after a stop
    float gravity = -14;
};

struct FallLimits {
    float fastest = -15;
    float nearest = 1.2f, farthest = 1.8f;  // to the piece ahead, on a straight way
};

struct PieceAhead {
    Vec2 position;
    float velocity = 0;
    bool copy = false;          // goes into a teleporter, out of which this piece came
    bool keepsDistance = true;  // false on a straight way while it is being shot at
};

struct FallStep {
    Vec2 position;
    float velocity = 0;
    bool waits = false;    // stands still until there is room
    bool arrived = false;  // at its cell or a bit beyond it
};

// `ahead`: the piece to follow, or none. `inWay`: where a piece stands that has not left the cell yet, or
// none.
FallStep fallStep(const FallingPiece& piece, const FallLimits& limits, const PieceAhead* ahead,
                  const Vec2* inWay, float seconds);

}  // namespace engine
