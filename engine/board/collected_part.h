// The part of an obstacle that is collected when it breaks; the clip that shows the breaking calls it.
#pragma once

#include <string>

#include "platform/scene/component.h"

namespace engine {

class CollectedPart : public Component {
    COMPONENT(CollectedPart, Component)
  public:
    std::string obstacleName;   // by which the game knows its way to the target display
    std::string clip;           // that it plays before it leaves
    bool leavesItself = false;  // another part of it flies, or shows how it goes

    void collect();
};

}  // namespace engine
