// The time left in levels against time. It stands in the top bar in place of the moves, and the level counts
// it (LevelTally).
#pragma once

#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

class HeaderTimer : public Component {
    COMPONENT(HeaderTimer, Component)
  public:
    void onEnable() override;
    void onUpdate() override;

  private:
    int shown_ = -1;  // seconds
    Ref<Text> timerNumber_;
    Ref<ClipPlayer> clips_;  // its "Warning" plays in the last half minute of any minute
};

}  // namespace game
