// What the level rush has on its button on the map: the time that is left and the player's place. The points
// of the last level show when they have arrived.
#pragma once

#include "game/live/event_button.h"

namespace game {

class LevelRushButton : public EventExtra {
    COMPONENT(LevelRushButton, EventExtra)
  public:
    void onStart() override;
    void refresh() override;
    void landed() override;

  private:
    Ref<Text> timeText_, rankText_, dropNumText_;
    Ref<Object> rank_;
};

}  // namespace game
