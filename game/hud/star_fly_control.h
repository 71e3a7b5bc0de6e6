// A star on its way from the board to its place in the top bar, which it lights. Its clip calls FlyToHeader
// when the star has appeared, and ends the object after "StarFlyEnd".
#pragma once

#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class StarFlyControl : public Component {
    COMPONENT(StarFlyControl, Component)
  public:
    void Init(int starNum, Object& slot);
    void FlyToHeader();

  private:
    void OnCompleteEnd();

    float FlyTimes_ = 1;
    int starNum_ = 1;
    Ref<ClipPlayer> Ani_;
    Ref<Object> StarObj_;
};

}  // namespace game
