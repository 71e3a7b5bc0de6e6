// A line through any number of points with a width and colour that change over its length: ropes, beams, the
// marker of a swipe.
#pragma once

#include <vector>

#include "platform/assets/asset.h"
#include "platform/drawing/renderer.h"

namespace platform {

class LineRenderer : public Renderer {
    COMPONENT(LineRenderer, Renderer)
  public:
    Picture picture;  // laid along the line; plain colour without one
    std::vector<Vec3> points;
    bool worldSpace = false;          // whether the points are in the world's space, else in the object's
    std::vector<float> widths{0.1f};  // spread evenly from the start to the end
    Color endColor;                   // multiplies the tint at the end; white keeps it
    float repeat = 0;  // length of one repetition of the picture; 0 stretches it once over the line

    Rect bounds() const override;
    void draw(Painter& painter) override;
};

}  // namespace platform
