// The picture of something collected on its way to the top bar. It is used again for other things.
#pragma once

#include "platform/drawing/sprite_renderer.h"

namespace game {

class FlyingPicture : public Component {
    COMPONENT(FlyingPicture, Component)
  public:
    // That of a target or colour: "FlyTarget_NAME", or as the top bar has it. Obstacles that come in several
    // colours have their `own`.
    void setPicture(std::string_view target, Picture own = {});

  private:
    Ref<SpriteRenderer> targetPicture_;
};

}  // namespace game
