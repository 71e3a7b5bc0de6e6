// A star on its way from the board to its place in the top bar, which it lights. Its clip calls flyToHeader
// when the star has appeared, and ends the object after "StarFlyEnd".
#pragma once

#include "platform/motion/clip_player.h"

namespace game {

class StarFlight : public Component {
    COMPONENT(StarFlight, Component)
  public:
    void init(int starNum, Object& slot);
    void flyToHeader();

  private:
    void arrive();

    float flightTime_ = 1;
    int starNum_ = 1;
    Ref<ClipPlayer> clip_;
    Ref<Object> star_;
};

}  // namespace game
