// The base of interface pictures and texts. They are drawn in tree order inside their canvas, whatever their
// depth, and take their place and size from the LayoutRect of their object.
#pragma once

#include "platform/drawing/renderer.h"

namespace platform {

class Graphic : public Renderer {
    COMPONENT(Graphic, Renderer)
  public:
    float crossFade = 1;    // a second alpha beside that of the colour
    bool touchable = true;  // whether pointer presses end here; else they reach what lies behind
    // Multiply the tint from the top to the bottom of the element.
    Color topColor;
    Color bottomColor;

    Rect localRect() const;  // in the object's space, around its pivot
    Rect bounds() const override;
    // Whether a press at this place of the world is one on the element.
    virtual bool covers(Vec2 world) const;
    // The size that shows its content whole; layouts ask for it.
    virtual Vec2 preferredSize() const = 0;
    Role role() const override { return Role::graphic; }

  protected:
    // Puts the gradient from topColor to bottomColor over this area.
    void useGradient(Painter& painter, Rect area) const;
};

}  // namespace platform
