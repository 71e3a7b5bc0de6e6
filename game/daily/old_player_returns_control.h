// Welcomes a player who was away for long, with a gift (keys/windows/OldPlayerReturns): his however he closes
// the window.
#pragma once

#include "platform/scene/object.h"

namespace game {

using namespace platform;

class OldPlayerReturnsControl : public Component {
    COMPONENT(OldPlayerReturnsControl, Component)
  public:
    static bool isDue();
    void onStart() override;

  private:
    void give();

    Ref<Object> itemIocnRoot_;
};

}  // namespace game
