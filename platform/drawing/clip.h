// Cutting of polygons on the processor: masks, clip areas, the band of tall levels and repeated textures all
// use it, so that they look the same on every renderer. Used by the painter.
#pragma once

#include <algorithm>
#include <array>

#include "platform/base/geometry.h"

namespace platform {

// A corner of something drawn, in window pixels (y down) and page coordinates.
struct Corner {
    float x = 0, y = 0, u = 0, v = 0;
    Color color;
};

constexpr Corner lerp(const Corner& a, const Corner& b, float t) {
    return {lerp(a.x, b.x, t), lerp(a.y, b.y, t), lerp(a.u, b.u, t), lerp(a.v, b.v, t),
            lerp(a.color, b.color, t)};
}

// A convex polygon. Cutting adds at most one corner for each edge that cuts.
struct Polygon {
    static constexpr int most = 40;
    std::array<Corner, most> corners;
    int count = 0;

    Polygon() {}
    Polygon(const Polygon& other) { *this = other; }
    Polygon& operator=(const Polygon& other) {
        std::copy_n(other.corners.begin(), other.count, corners.begin());
        count = other.count;
        return *this;
    }
    void add(const Corner& corner) {
        if (count < most) corners[count++] = corner;
    }
};

// Keeps the part where `side(corner)`, a linear function, isn't negative.
template <class Side>
void keepSide(const Polygon& from, Side side, Polygon& kept) {
    kept.count = 0;
    if (from.count == 0) return;
    const Corner* last = &from.corners[from.count - 1];
    float lastSide = side(*last);
    for (int i = 0; i < from.count; ++i) {
        const Corner& corner = from.corners[i];
        const float here = side(corner);
        if ((here < 0) != (lastSide < 0)) kept.add(lerp(*last, corner, lastSide / (lastSide - here)));
        if (here >= 0) kept.add(corner);
        last = &corner;
        lastSide = here;
    }
    if (kept.count < 3) kept.count = 0;
}

// A convex shape that cuts others, in window pixels.
struct ClipShape {
    static constexpr int most = 24;
    std::array<Vec2, most> points;
    int count = 0;
    Rect bounds;           // the upright rectangle around it
    bool upright = false;  // it is that rectangle

    static ClipShape of(const Vec2* points, int count);
    static ClipShape of(Rect rect);
    bool contains(Vec2 point) const;
};

// Takes the part inside the shape out of `polygon`, which keeps it, and hands the pieces outside to
// `outside`.
template <class Outside>
void split(Polygon& polygon, const ClipShape& shape, Outside outside) {
    Polygon part;
    // Points go round so that the inside is where this isn't negative.
    const auto cut = [&](Vec2 a, Vec2 b) {
        if (a == b) return;  // no side, as between the ends of a shape that is all round
        const auto inside = [a, b](const Corner& c) {
            return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        };
        keepSide(
            polygon, [inside](const Corner& c) { return -inside(c); }, part);
        if (part.count) outside(part);
        keepSide(polygon, inside, part);
        polygon = part;
    };
    // The box first: where slanted cuts meet other pieces, single pixels shine through.
    if (const Rect box = shape.bounds; !shape.upright) {
        const Vec2 corners[] = {
            {box.x, box.y}, {box.right(), box.y}, {box.right(), box.top()}, {box.x, box.top()}};
        for (int i = 0; i < 4 && polygon.count > 0; ++i) cut(corners[i], corners[(i + 1) % 4]);
    }
    for (int i = 0; i < shape.count && polygon.count > 0; ++i)
        cut(shape.points[i], shape.points[(i + 1) % shape.count]);
}

}  // namespace platform
