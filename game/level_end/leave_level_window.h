// Asks before the player leaves a running level, or begins it anew: either costs the life that its start has
// taken. Opens over the pause window.
#pragma once

#include "game/level_end/stake_tip.h"

namespace game {

class LeaveLevelWindow : public Component {
    COMPONENT(LeaveLevelWindow, Component)
  public:
    void onStart() override;

    // Where that costs more than a life, the player is told first.
    void playAgain();
    void quitLevel();
    void close();  // back to the level

  private:
    bool leave();  // false: not yet, or already done

    Ref<Text> levelNumber_;
    Ref<Object> loseLifeTip_, keepLifeTip_;
    Ref<Object> infiniteLifeMark_;  // lives are unlimited for a while
    Ref<StakeTip> winStreakTipRoot_;
    bool left_ = false;
};

}  // namespace game
