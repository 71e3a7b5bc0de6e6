// The picture of something collected on its way to the top bar. It is used again for other things.
#pragma once

#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class FlyingPicture : public Component {
    COMPONENT(FlyingPicture, Component)
  public:
    // `flyingPicture` is the name of a target or colour. Obstacles that come in several forms say which by
    // exValue: then it is the picture "FlyTarget_NAME_VALUE", else "FlyTarget_NAME", else that of the target.
    void setPicture(std::string_view flyingPicture, int variant);

  private:
    Ref<SpriteRenderer> targetPicture_;
};

}  // namespace game
