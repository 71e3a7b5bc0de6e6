// The moves left, on the plaque in the middle of the top bar, and the figure above it that shares the
// player's hopes. The level counts them (LevelTally).
#pragma once

#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"

namespace game {

class HeaderMoves : public Component {
    COMPONENT(HeaderMoves, Component)
  public:
    static inline Ref<HeaderMoves> current;

    Text* moveText() const { return moveText_.get(); }
    void showShot();  // one turns into a power-up, at the end of a won level
    void cheer();     // the level is won
    void mourn();     // or has run out of moves

    void onCreate() override { current = this; }
    void onEnable() override;
    void onLateUpdate() override;

  private:
    Sequence warn();  // that few are left

    int shown_ = -1;
    Ref<Text> moveText_;
    Ref<ClipPlayer> change_;  // of the number: "Change"
    Color enough_, scarce_;   // of the number
    Ref<Object> shootingEffect_;
    Ref<StateMachine> figure_;
    Ref<Object> movesBackground_;
};

}  // namespace game
