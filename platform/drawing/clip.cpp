#include "platform/drawing/clip.h"

#include <algorithm>

namespace platform {

ClipShape ClipShape::of(const Vec2* points, int count) {
    ClipShape shape;
    shape.count = std::min(count, most);
    float area = 0;
    Vec2 low = points[0], high = points[0];
    for (int i = 0; i < shape.count; ++i) {
        const Vec2 p = points[i], next = points[(i + 1) % shape.count];
        area += p.x * next.y - next.x * p.y;
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        shape.points[i] = p;
    }
    // Mirrored objects go round the other way.
    if (area < 0) std::reverse(shape.points.begin(), shape.points.begin() + shape.count);
    shape.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
    shape.upright = shape.count == 4 && std::abs(area) / 2 >= shape.bounds.w * shape.bounds.h * 0.9999f;
    return shape;
}

ClipShape ClipShape::of(Rect rect) {
    const Vec2 points[] = {
        {rect.x, rect.y}, {rect.right(), rect.y}, {rect.right(), rect.top()}, {rect.x, rect.top()}};
    return of(points, 4);
}

bool ClipShape::contains(Vec2 point) const {
    for (int i = 0; i < count; ++i) {
        const Vec2 a = points[i], b = points[(i + 1) % count];
        if ((b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x) < 0) return false;
    }
    return count > 0;
}

}  // namespace platform
