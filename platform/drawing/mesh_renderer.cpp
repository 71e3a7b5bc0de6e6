#include "platform/drawing/mesh_renderer.h"

#include <algorithm>

#include "platform/base/clock.h"
#include "platform/drawing/painter.h"

namespace platform {

DESCRIBE(MeshRenderer) {
    c.field("picture", &MeshRenderer::picture);
    c.field("points", &MeshRenderer::points);
    c.field("texturePoints", &MeshRenderer::texturePoints);
    c.field("colors", &MeshRenderer::colors);
    c.field("triangles", &MeshRenderer::triangles);
    c.field("textureScale", &MeshRenderer::textureScale);
    c.field("scrollSpeed", &MeshRenderer::scrollSpeed);
}

Rect MeshRenderer::bounds() const { return boundsOf(object(), points); }

void MeshRenderer::draw(Painter& painter) {
    // Whole pictures that have scrolled by change nothing, and would cost precision in the end.
    const double now = gameClock().now();
    const auto shift = [now](float speed) { return float(std::fmod(now * speed, 1.0)); };
    const Vec2 scrolled{shift(scrollSpeed.x), shift(scrollSpeed.y)};

    static std::vector<PaintPoint> corners;
    corners.clear();
    for (const int index : triangles) {
        if (index < 0 || size_t(index) >= points.size()) return;
        const size_t i = size_t(index);
        const Vec2 texture = i < texturePoints.size() ? texturePoints[i] * textureScale + scrolled : Vec2{};
        corners.push_back({points[i], texture, i < colors.size() ? colors[i] : Color{}});
    }
    painter.triangles(picture ? Pictures::shared().info(picture) : Pictures::shared().white(), corners);
}

}  // namespace platform
