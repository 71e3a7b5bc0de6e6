// What the volcano trip has on its button on the map: how many levels are won, and the time that is left.
#pragma once

#include "game/live/event_button.h"
#include "platform/ui/slider.h"

namespace game {

class VolcanoButton : public EventExtra {
    COMPONENT(VolcanoButton, EventExtra)
  public:
    void refresh() override;

  private:
    Ref<Slider> volcanoSlider_;
    Ref<Text> timeText_;
};

}  // namespace game
