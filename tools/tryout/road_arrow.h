// A flat strip along a way, with a picture that repeats and runs along it. It can be shown up to any part of
// the way. The panel "Strips" makes some.
#pragma once

#include <span>

#include "platform/drawing/mesh_renderer.h"

namespace tools {

class RoadArrow : public Component {
    COMPONENT(RoadArrow, Component)
  public:
    // To the right of the way, as wide as said. None for fewer than two points.
    static Object* create(std::span<const Vec2> way, float width, Picture picture);

    float targetHideUVx = 1;  // the part that is shown, from the end: 1 is all
    float changeSpeed = 1;    // of it, a second

    void onUpdate() override;

  private:
    void showPart();

    float currentHideUVx_ = 1;
    float length_ = 0;
};

}  // namespace tools
