// The snail with its balloons, in the window of its race; on the map's button only these.
#pragma once

#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class SnailControl : public Component {
    COMPONENT(SnailControl, Component)
  public:
    void SetBalloons(int count);  // new ones appear, others burst
    void SetMoving(bool moving);
    void BeClick();  // it jumps, unless it has something to do

    bool canBeClick = false;

  private:
    std::vector<Ref<ClipPlayer>> balloons_;
    Ref<ClipPlayer> body_;
};

}  // namespace game
