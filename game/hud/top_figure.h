// The figure over the plaque of the moves looks around from time to time. The clips of its machine
// (content/machines/topFigure.xml) tell when one of them has ended.
#pragma once

#include "platform/scene/component.h"

namespace game {

class TopFigure : public Component {
    COMPONENT(TopFigure, Component)
  public:
    void chooseIdle();         // goes on, or looks around
    void stopLookingAround();  // has looked around
};

}  // namespace game
