// Darkens the whole view except where marked objects are, on the board or in the interface, also while they
// move or scale: tutorials point at things with it.
#pragma once

#include "platform/drawing/graphic.h"

namespace platform {

// Covers its rectangle, that of the canvas as a rule, in its colour. Presses reach what lies in the holes.
class Dimmer : public Graphic {
    COMPONENT(Dimmer, Graphic)
  public:
    Vec2 preferredSize() const override { return {}; }
    bool covers(Vec2 world) const override;
    void draw(Painter& painter) override;
};

// Marks the object it is on. The hole has the size of the object's picture or rectangle.
class DimmerHole : public DrawnPart {
    COMPONENT(DimmerHole, DrawnPart)
  public:
    Vec2 size;           // in the object's space; 0 for that of its picture or rectangle
    float margin = 0;    // added on each side
    float rounding = 0;  // radius of the corners

    Rect rect() const;  // in the object's space

    Role role() const override { return Role::hole; }
    void onEnable() override;
    void onDisable() override;
};

}  // namespace platform
