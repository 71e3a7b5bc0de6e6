// The picture of something collected on its way to the top bar. It is used again for other things.
#pragma once

#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class FlyTargetControl : public Component {
    COMPONENT(FlyTargetControl, Component)
  public:
    // `Pic` is the name of a target or colour. Obstacles that come in several forms say which by exValue:
    // then it is the picture "FlyTarget_NAME_VALUE", else "FlyTarget_NAME", else that of the target.
    void SetTargetPic(std::string_view Pic, int exValue);

  private:
    Ref<SpriteRenderer> targetPic_;
};

}  // namespace game
