// On wide screens, as tablets have, what is on the canvas beside it is smaller, so that windows fit.
#pragma once

#include "platform/scene/component.h"

namespace game {

class CanvasMatch : public Component {
    COMPONENT(CanvasMatch, Component)
  public:
    void onCreate() override { onUpdate(); }
    void onUpdate() override;
};

}  // namespace game
