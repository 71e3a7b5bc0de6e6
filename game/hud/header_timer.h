// The time left in levels against time. It stands in the top bar in place of the moves.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class HeaderTimer : public Component {
    COMPONENT(HeaderTimer, Component)
  public:
    static inline Ref<HeaderTimer> current;

    void SetTime(float newTime);
    int GetSecondsLeft() const { return int(countDown_); }

    void onCreate() override;
    void onEnable() override;  // begins with the level's time, or with what was left of it
    void onUpdate() override;
    void onDestroy() override;

  private:
    static const engine::EventTable<HeaderTimer> events;
    void ShowTime();

    float countDown_ = 0;
    int shown_ = -1;  // seconds
    Ref<Text> TimerNumber_;
    Ref<ClipPlayer> anim_;  // its "Warning" plays in the last half minute of any minute
};

}  // namespace game
