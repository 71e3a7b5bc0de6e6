// Answers the controller when a level has run out of moves: opens the window that offers more, and lets the
// controller go on once the level's mode says how the player decided.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class PopDlgManager : public Component {
    COMPONENT(PopDlgManager, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<PopDlgManager> events;
    Sequence OnOutOfMovesCoFun(Callback callback);

    float outOfMoveDelay_ = 0.6f;
};

}  // namespace game
