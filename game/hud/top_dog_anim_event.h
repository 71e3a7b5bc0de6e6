// The figure over the plaque of the moves looks around from time to time. The clips of its machine
// (content/machines/topFigure.xml) tell when one of them has ended.
#pragma once

#include "platform/scene/component.h"

namespace game {

using namespace platform;

class TopDogAnimEvent : public Component {
    COMPONENT(TopDogAnimEvent, Component)
  public:
    void OnTopDogIdleComplete();   // goes on, or looks around
    void OnTopDogIdle2Complete();  // has looked around
};

}  // namespace game
