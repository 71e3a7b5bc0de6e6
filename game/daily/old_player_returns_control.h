// Welcomes a player who was away for long, with a gift (keys/windows/OldPlayerReturns). It stays due until he
// takes it.
#pragma once

#include "platform/scene/object.h"

namespace game {

using namespace platform;

class OldPlayerReturnsControl : public Component {
    COMPONENT(OldPlayerReturnsControl, Component)
  public:
    static bool isDue();
    void onStart() override;
    void OnOkBtnClick();

  private:
    Ref<Object> itemIocnRoot_;
};

}  // namespace game
