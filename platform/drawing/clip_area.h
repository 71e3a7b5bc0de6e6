// Two components that change how everything below them is drawn: cut off at a rectangle (the window of a
// scroll view), or made transparent together.
#pragma once

#include "platform/drawing/renderer.h"

namespace platform {

// Cuts everything below it at the rectangle of its object; nothing outside can be touched either.
class ClipArea : public DrawnPart {
    COMPONENT(ClipArea, DrawnPart)
  public:
    Role role() const override { return Role::clipArea; }
};

class OpacityGroup : public DrawnPart {
    COMPONENT(OpacityGroup, DrawnPart)
  public:
    float alpha = 1;  // multiplies that of everything below it
    float least = 0;  // so much of it is seen, whatever fades what is above it

    Role role() const override { return Role::opacityGroup; }
};

}  // namespace platform
