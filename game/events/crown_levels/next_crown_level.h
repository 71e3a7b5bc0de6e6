// The button of the next level on the map of crown levels, while that is open (crown_level_button.h).
#pragma once

#include "platform/scene/object.h"

namespace game {

class NextCrownLevel : public Component {
    COMPONENT(NextCrownLevel, Component)
  public:
    static inline Ref<NextCrownLevel> current;
    void onCreate() override { current = this; }

    virtual void play() = 0;
    virtual void openChest() = 0;
};

}  // namespace game
