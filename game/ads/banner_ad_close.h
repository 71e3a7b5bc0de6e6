// On windows that reach down to the lower edge: the banner is gone while they are open.
#pragma once

#include "platform/scene/object.h"

namespace game {

class BannerAdClose : public platform::Component {
    COMPONENT(BannerAdClose, platform::Component)
  public:
    void onStart() override;
};

}  // namespace game
