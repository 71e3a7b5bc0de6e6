// A part of a window that opens and closes with a movement: the preview of a reward. Its state machine has
// the truth value "open"; closed, it stays on and shows nothing.
#pragma once

#include "platform/motion/state_machine.h"

namespace game {

using namespace platform;

class UIAnimation : public Component {
    COMPONENT(UIAnimation, Component)
  public:
    Ref<StateMachine> ani;

    void Open();
    void Close();
    bool isOpen() const { return open_; }

  private:
    bool open_ = false;
};

}  // namespace game
