// A picture in the interface, stretched to the rectangle of its object.
#pragma once

#include "platform/drawing/graphic.h"
#include "platform/drawing/sprite_renderer.h"

namespace platform {

class Image : public Graphic {
    COMPONENT(Image, Graphic)
  public:
    enum class FillFrom : uint8_t { left, right, bottom, top };

    Picture picture;  // without one: a plain rectangle in its colour
    PictureMode mode = PictureMode::simple;
    bool keepAspect = false;  // largest size inside the rectangle that keeps the picture's shape
    bool flipX = false;
    bool flipY = false;
    // The part that shows, 0 to 1. A sliced picture becomes shorter with both its ends, like a progress bar;
    // others are cut.
    float fill = 1;
    FillFrom fillFrom = FillFrom::left;

    Vec2 preferredSize() const override;  // of the picture
    void draw(Painter& painter) override;
};

}  // namespace platform
