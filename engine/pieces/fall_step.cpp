#include "engine/pieces/fall_step.h"

#include <algorithm>

namespace engine {

namespace {

// Diagonal ways are longer by this; the distance between pieces is measured on each axis.
constexpr float diagonal = 1.414f;
constexpr float catchUp = 1.3f;  // times the fastest fall

float gained(const FallingPiece& piece, const FallLimits& limits, float seconds) {
    if (piece.velocity == 0) return piece.restart * 1.5f;
    return std::max(piece.velocity + piece.gravity * 1.25f * seconds, limits.fastest);
}

// Along the way, from 0 at the start of the step.
float gapTo(const PieceAhead& ahead, const FallingPiece& piece) {
    const Cell step = stepOf(piece.dir);
    return std::abs(step.y ? ahead.position.y - piece.position.y : ahead.position.x - piece.position.x);
}

}  // namespace

FallStep fallStep(const FallingPiece& piece, const FallLimits& limits, const PieceAhead* ahead,
                  const Vec2* inWay, float seconds) {
    FallStep result{piece.position, gained(piece, limits, seconds)};
    float way = -result.velocity * seconds;
    const Vec2 direction{float(stepOf(piece.dir).x), float(stepOf(piece.dir).y)};

    if (ahead && (ahead->keepsDistance || isDiagonal(piece.dir))) {
        const float shorter = isDiagonal(piece.dir) ? diagonal : 1;
        const float gap = gapTo(*ahead, piece), farthest = limits.farthest / shorter;
        if (gap < limits.nearest / shorter) {
            result.velocity = way = 0;
        } else if (gap > farthest) {
            // It catches up; one that has only just come into line does so over a few frames.
            way = std::min(gap - farthest, -limits.fastest * seconds * catchUp);
            result.velocity = ahead->velocity;
        }
    }
    if (ahead && ahead->copy) result.velocity = ahead->velocity;
    if (inWay && std::abs(inWay->x - piece.position.x) <= 1 && std::abs(inWay->y - piece.position.y) <= 1)
        result.velocity = way = 0;
    result.waits = way == 0 && result.velocity == 0;

    result.position += direction * way;
    const auto reached = [](float at, int cell, int step) {
        return step && (at - float(cell)) * float(step) >= 0;
    };
    result.arrived = reached(result.position.x, piece.cell.x, stepOf(piece.dir).x) ||
                     reached(result.position.y, piece.cell.y, stepOf(piece.dir).y);
    return result;
}

}  // namespace engine
