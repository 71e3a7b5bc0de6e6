// Draws a band of changing width and colour along a row of points: lines and trails.
#pragma once

#include <span>

#include "platform/drawing/painter.h"

namespace platform {

struct RibbonPoint {
    Vec2 position;
    float width;
    float texture;  // place along the picture
    Color color;
};

void drawRibbon(Painter& painter, const PictureInfo& picture, std::span<const RibbonPoint> points);

}  // namespace platform
