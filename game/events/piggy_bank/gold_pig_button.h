// How full the piggy bank is, on its button on the map. It fills when the coins of the last level have
// arrived.
#pragma once

#include "game/live/event_button.h"
#include "platform/motion/tween.h"
#include "platform/ui/slider.h"

namespace game {

class GoldPigButton : public EventExtra {
    COMPONENT(GoldPigButton, EventExtra)
  public:
    void refresh() override;
    void landed() override;

  private:
    void show(int coins);

    Ref<Slider> coinSlider_;
    Ref<Text> percentText_;
    TweenHandle filling_;
};

}  // namespace game
