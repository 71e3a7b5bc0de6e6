#include "platform/drawing/trail_renderer.h"

#include <algorithm>

#include "platform/base/clock.h"
#include "platform/drawing/ribbon.h"

namespace platform {

DESCRIBE(TrailRenderer) {
    c.field("picture", &TrailRenderer::picture);
    c.field("life", &TrailRenderer::life);
    c.field("width", &TrailRenderer::width);
    c.field("endWidth", &TrailRenderer::endWidth);
    c.field("endColor", &TrailRenderer::endColor);
    c.field("emitting", &TrailRenderer::emitting);
}

void TrailRenderer::clear() { points_.clear(); }

void TrailRenderer::onEnable() { clear(); }

void TrailRenderer::onLateUpdate() {
    const double now = gameClock().now();
    const auto alive =
        std::find_if(points_.begin(), points_.end(), [&](const Point& p) { return now - p.time < life; });
    points_.erase(points_.begin(), alive);
    const Vec2 here = object().position().xy();
    const float step = std::max(width, endWidth) / 4;
    if (emitting && (points_.empty() || (here - points_.back().position).length() >= step))
        points_.push_back({here, now});
}

Rect TrailRenderer::bounds() const {
    std::vector<Vec2> corners{object().position().xy()};
    for (const Point& point : points_) corners.push_back(point.position);
    return boundsOf(corners);
}

void TrailRenderer::draw(Painter& painter) {
    if (points_.empty()) return;
    const double now = gameClock().now();
    const float scale = std::abs(object().worldScale().x);
    static std::vector<RibbonPoint> ribbon;
    ribbon.clear();
    if (emitting) ribbon.push_back({object().position().xy(), width * scale, 0, {}});
    for (auto point = points_.rbegin(); point != points_.rend(); ++point) {
        const float age = std::clamp(float(now - point->time) / life, 0.0f, 1.0f);
        if (!ribbon.empty() && (ribbon.back().position - point->position).length() < 0.001f) continue;
        ribbon.push_back(
            {point->position, lerp(width, endWidth, age) * scale, age, lerp(Color{}, endColor, age)});
    }
    painter.setWorldSpace();
    drawRibbon(painter, picture ? Pictures::shared().info(picture) : Pictures::shared().white(), ribbon);
}

}  // namespace platform
