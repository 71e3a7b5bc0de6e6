#include "platform/drawing/ribbon.h"

#include <algorithm>

namespace platform {

void drawRibbon(Painter& painter, const PictureInfo& picture, std::span<const RibbonPoint> points) {
    if (points.size() < 2) return;
    static std::vector<PaintPoint> corners;
    corners.clear();

    const auto direction = [&](size_t from) {
        const Vec2 way = points[from + 1].position - points[from].position;
        const float length = way.length();
        return length > 0 ? way / length : Vec2{1, 0};
    };
    PaintPoint low, high;  // the cross-section before
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec2 before = direction(i ? i - 1 : 0), after = direction(std::min(i, points.size() - 2));
        // At a corner both sides meet on the line that halves it; sharp ones are cut short.
        Vec2 side{-(before.y + after.y), before.x + after.x};
        const float length = side.length();
        if (length < 0.2f)
            side = {-after.y, after.x};
        else
            side = side * (2 / (length * length));
        const RibbonPoint& point = points[i];
        const Vec2 half = side * (point.width / 2);
        const PaintPoint left{point.position - half, {point.texture, 0}, point.color};
        const PaintPoint right{point.position + half, {point.texture, 1}, point.color};
        if (i) {
            const PaintPoint both[] = {low, left, right, low, right, high};
            corners.insert(corners.end(), both, both + 6);
        }
        low = left;
        high = right;
    }
    painter.triangles(picture, corners);
}

}  // namespace platform
