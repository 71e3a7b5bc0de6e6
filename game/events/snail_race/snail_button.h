// On the map's button of the snail race: the snail's balloons, how far it is to the next platform, and the
// time that is left.
#pragma once

#include "game/events/snail_race/snail.h"
#include "game/live/event_button.h"
#include "platform/motion/tween.h"
#include "platform/ui/slider.h"

namespace game {

class SnailButton : public EventExtra {
    COMPONENT(SnailButton, EventExtra)
  public:
    void refresh() override;
    void landed() override;

  private:
    Ref<Slider> way_;
    Ref<Text> timeText_;
    Ref<Snail> snail_;
    TweenHandle filling_;
};

}  // namespace game
