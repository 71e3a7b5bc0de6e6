// The time left in levels against time. It stands in the top bar in place of the moves.
#pragma once

#include <string_view>

#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class HeaderTimer : public Component {
    COMPONENT(HeaderTimer, Component)
  public:
    static inline Ref<HeaderTimer> current;

    void setTime(float newTime);
    int secondsLeft() const { return int(countDown_); }
    // In the save of a level that is interrupted.
    static constexpr std::string_view savedTime = "TimeLeft";
    float countDown() const { return countDown_; }

    void onCreate() override { current = this; }
    void onEnable() override;  // begins with the level's time, or with what was left of it
    void onUpdate() override;

  private:
    void showTime();

    float countDown_ = 0;
    int shown_ = -1;  // seconds
    Ref<Text> timerNumber_;
    Ref<ClipPlayer> clips_;  // its "Warning" plays in the last half minute of any minute
};

}  // namespace game
