#include "platform/drawing/line_renderer.h"

#include <algorithm>

#include "platform/drawing/ribbon.h"

namespace platform {

DESCRIBE(LineRenderer) {
    c.field("picture", &LineRenderer::picture);
    c.field("points", &LineRenderer::points);
    c.field("worldSpace", &LineRenderer::worldSpace);
    c.field("widths", &LineRenderer::widths);
    c.field("endColor", &LineRenderer::endColor);
    c.field("repeat", &LineRenderer::repeat);
}

Rect LineRenderer::bounds() const {
    std::vector<Vec2> corners;
    const float half = widths.empty() ? 0 : *std::max_element(widths.begin(), widths.end()) / 2;
    for (const Vec3& point : points) {
        corners.push_back(point.xy() - Vec2{half, half});
        corners.push_back(point.xy() + Vec2{half, half});
    }
    return worldSpace ? boundsOf(corners) : boundsOf(object(), corners);
}

void LineRenderer::draw(Painter& painter) {
    if (points.size() < 2 || widths.empty()) return;
    if (worldSpace) painter.setWorldSpace();
    float whole = 0;
    for (size_t i = 1; i < points.size(); ++i) whole += (points[i] - points[i - 1]).xy().length();
    if (whole <= 0) return;

    static std::vector<RibbonPoint> ribbon;
    ribbon.clear();
    float along = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i) along += (points[i] - points[i - 1]).xy().length();
        const float share = along / whole;
        const float at = share * float(widths.size() - 1);
        const size_t from = std::min(size_t(at), widths.size() - 1),
                     to = std::min(from + 1, widths.size() - 1);
        ribbon.push_back({points[i].xy(), lerp(widths[from], widths[to], at - float(from)),
                          repeat > 0 ? along / repeat : share, lerp(Color{}, endColor, share)});
    }
    drawRibbon(painter, picture ? Pictures::shared().info(picture) : Pictures::shared().white(), ribbon);
}

}  // namespace platform
