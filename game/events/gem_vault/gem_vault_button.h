// The time that is left, on the map's button of the gem vault. Where chests or pickaxes are left it stays
// when the time is over, and says so.
#pragma once

#include "game/live/event_button.h"

namespace game {

class GemVaultButton : public EventExtra {
    COMPONENT(GemVaultButton, EventExtra)
  public:
    void refresh() override;

  private:
    Ref<Text> limitTimeText_;
};

}  // namespace game
