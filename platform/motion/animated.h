// The base of components that play clips. Those that move are advanced once a frame, in the order in which
// they began to, between the tweens and the sequences.
#pragma once

#include "platform/scene/component.h"

namespace platform {

class Animated : public Component {
    COMPONENT(Animated, Component)
  public:
    static void advanceAll();

  protected:
    // To be set to false before it goes: in onDisable.
    void setMoving(bool moving);
    virtual void advance() = 0;

  private:
    static void advanceOne(Animated& animated);
    static constexpr size_t nowhere = size_t(-1);
    size_t place_ = nowhere;  // in the list of those that move
};

}  // namespace platform
