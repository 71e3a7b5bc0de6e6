// Asks before the player leaves a running level, or begins it anew: either costs the life that its start has
// taken. Opens over the pause window on "EVENT_STOP_LEVEL".
#pragma once

#include "game/level_end/stake_tip.h"

namespace game {

using namespace platform;

class LevelLost_1Control : public Component {
    COMPONENT(LevelLost_1Control, Component)
  public:
    void onStart() override;

    // Where that costs more than a life, the player is told first.
    void PlayAgain();
    void GameQuit();
    void Close();  // back to the level

  private:
    bool leave();  // false: not yet, or already done

    Ref<Text> LevelNumber_;
    Ref<Object> loseLifeTip_, keepLifeTip_;
    Ref<Object> InfiniteLifeObj_;  // lives are unlimited for a while
    Ref<StakeTip> winStreakTipRoot_;
    bool left_ = false;
};

}  // namespace game
