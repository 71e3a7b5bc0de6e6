// Keeps a button of the map above the banner, while there is one.
#pragma once

#include "platform/scene/object.h"

namespace game {

class AboveBanner : public Component {
    COMPONENT(AboveBanner, Component)
  public:
    void onCreate() override;

  private:
    Vec2 placeAbove(bool banner) const;
    void stand(bool raised);

    Vec2 place_;  // without a banner
};

}  // namespace game
