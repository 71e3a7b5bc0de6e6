// The picture behind a level, in one of several forms: by the level's page of the map, with an own one for
// loop levels. It is as wide as the screen.
#pragma once

#include "platform/scene/component.h"

namespace game {

using namespace platform;

class BackGroundControl : public Component {
    COMPONENT(BackGroundControl, Component)
  public:
    void onCreate() override;
    void onUpdate() override;

  private:
    float width_ = 0;  // of the canvas that it fits
    std::vector<Ref<Object>> backGrounds_;
};

}  // namespace game
