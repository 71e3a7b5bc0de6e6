// A window that has to know what it was opened for, such as a good that the player lacks: its component
// derives from this. Whoever opens windows without knowing them tells it.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class OpenedFor : public Component {
    COMPONENT(OpenedFor, Component)
  public:
    // Before the window's onStart.
    virtual void openedFor(const engine::Payload& reason) = 0;
};

}  // namespace game
