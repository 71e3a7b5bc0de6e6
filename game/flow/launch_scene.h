// Runs the launch scene: shows the loading picture while outside services are brought up, and opens the first
// scene as soon as they have answered, or without them.
#pragma once

#include "platform/scene/component.h"

namespace game {

class LaunchScene : public Component {
    COMPONENT(LaunchScene, Component)
  public:
    static constexpr double longestWait = 5;     // seconds for all services together
    static constexpr double shortestShow = 0.3;  // that the picture is more than a flash

    void onStart() override;

  private:
    Sequence openFirstScene();

    bool answered_ = false;
};

}  // namespace game
