// A rectangle that turns and scales with its object. Renderers whose maskInteraction is `inside` show only
// within the masks that act on them, `outside` only beside them: pieces that leave a teleporter, moles,
// carpets.
#pragma once

#include "platform/drawing/renderer.h"

namespace platform {

class SpriteMask : public DrawnPart {
    COMPONENT(SpriteMask, DrawnPart)
  public:
    Vec2 size{1, 1};
    Vec2 offset;  // of its middle

    // Acts on renderers from the first layer and order to the last, both included.
    SortingLayer fromLayer = SortingLayer::Default;
    int fromOrder = -32768;
    SortingLayer toLayer = SortingLayer::UILayer;
    int toOrder = 32767;

    Role role() const override { return Role::mask; }
};

}  // namespace platform
