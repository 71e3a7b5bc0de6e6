// The snail with its balloons, in the window of its race; on the map's button only these.
#pragma once

#include "platform/motion/clip_player.h"

namespace game {

class Snail : public Component {
    COMPONENT(Snail, Component)
  public:
    void setBalloons(int count);  // new ones appear, others burst, but for the first time
    int balloons() const { return shown_; }
    void play(std::string_view what);  // "Move", "Fear", "Fall", "Land"
    void rest();
    void jump();  // it jumps, unless it has something to do

    bool canBeTapped = false;

  private:
    std::vector<Ref<ClipPlayer>> balloons_;
    Ref<ClipPlayer> body_;
    int shown_ = -1;
};

}  // namespace game
