// The part of an obstacle that is collected when it breaks; the clip that shows the breaking calls it.
#pragma once

#include <string>

#include "platform/scene/component.h"

namespace engine {

using namespace platform;

class Kw_ObstacleCollect : public Component {
    COMPONENT(Kw_ObstacleCollect, Component)
  public:
    std::string ObstacleName;   // by which the game knows its way to the target display
    std::string clip;           // that it plays before it leaves
    bool leavesItself = false;  // another part of it flies, or shows how it goes

    void StartCollect();
};

}  // namespace engine
