// Opens the windows that ask the player something in the middle of a level. When one has run out of moves,
// the controller goes on once the level's mode says what the player has decided.
#pragma once

#include "platform/scene/component.h"

namespace game {

class MidLevelWindows : public Component {
    COMPONENT(MidLevelWindows, Component)
  public:
    static inline Ref<MidLevelWindows> current;

    Sequence offerMoves(Callback callback);

    void onCreate() override { current = this; }

  private:
    float outOfMoveDelay_ = 0.6f;
};

}  // namespace game
