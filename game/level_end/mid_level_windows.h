// Opens the windows that ask the player something in the middle of a level. When one has run out of moves,
// the controller goes on once the level's mode says what the player has decided.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class MidLevelWindows : public Component {
    COMPONENT(MidLevelWindows, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<MidLevelWindows> events;
    Sequence offerMoves(Callback callback);

    float outOfMoveDelay_ = 0.6f;
};

}  // namespace game
