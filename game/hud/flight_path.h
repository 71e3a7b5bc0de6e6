// The way of something that flies over the screen, in the screen's pixels. Plain geometry.
#pragma once

#include <algorithm>

#include "platform/base/geometry.h"

namespace game {

using platform::Vec2;
using platform::Vec3;

// The point at a share of the straight way, pushed aside by `aside` of its length: to the right, or upwards
// where the way is level; to the other side when negative. A share below 0 lies behind the start.
inline Vec2 bezierControlPoint(Vec2 start, Vec2 end, float share, float aside) {
    const Vec2 way = end - start, point = start + way * share;
    const float push = aside * way.length();
    if (way.x == 0) return point + Vec2{push, 0};
    if (way.y == 0) return point + Vec2{0, push};
    const float slope = -way.x / way.y;  // of the perpendicular
    return point + Vec2{1, slope} * (push / std::sqrt(slope * slope + 1));
}

// Seconds: the shortest time up to the distance `near`, the longest from `far` on.
inline float flightTime(float distance, float near, float far) {
    constexpr float shortest = 0.7f, longest = 1.1f;
    const float share = far > near ? (distance - near) / (far - near) : 0;
    return shortest + std::clamp(share, 0.0f, 1.0f) * (longest - shortest);
}

struct FlightPath {
    Vec2 start, control1, control2, end;

    // With one control point, as a curve with two.
    static FlightPath over(Vec2 start, Vec2 control, Vec2 end) {
        return {start, lerp(start, control, 2 / 3.0f), lerp(end, control, 2 / 3.0f), end};
    }
    Vec2 at(float share) const {
        return platform::bezier(Vec3(start), Vec3(control1), Vec3(control2), Vec3(end), share).xy();
    }
};

}  // namespace game
