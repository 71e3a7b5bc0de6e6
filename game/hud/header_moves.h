// The moves left, on the plaque in the middle of the top bar, and the figure above it that shares the
// player's hopes. The level's controller counts the moves; whoever gives or takes some comes here.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"

namespace game {

using namespace platform;

class HeaderMoves : public Component {
    COMPONENT(HeaderMoves, Component)
  public:
    static inline Ref<HeaderMoves> current;

    int moveCountBeforeQuickEnd = 0;
    Text* moveText() const { return moveText_.get(); }

    static int movesLeft();
    void show();      // as many as there are
    void showMove();  // one was used
    void cheer();     // the level is won
    void mourn();     // or has run out of moves
    void showShot();  // one turns into a power-up, at the end of a won level
    // The others do nothing while the counter is hidden, as in levels against time.
    void setMoves(int newMoves) { setMoves(newMoves, 0, false); }
    void setMoves(int newMoves, int addMoves, bool oneByOne);  // with action they are counted up one by one
    void addMoves(int addMoves);
    // Those that a good stands for, which is reported.
    void addMovesOf(engine::GameEnum::GoodsType good, int count = 1);
    static int movesOf(engine::GameEnum::GoodsType good);  // 0 for goods of other kinds

    void onCreate() override { current = this; }
    void onEnable() override;

  private:
    void set(int count);
    Sequence countUp(int from, int number);
    Sequence warn();  // that few are left

    float movesAddWaitTime_ = 2.5f;
    Ref<Text> moveText_;
    Ref<ClipPlayer> change_;  // of the number: "Change"
    Color enough_, scarce_;   // of the number
    Ref<Object> shootingEffect_;
    Ref<StateMachine> dogAnimator_;
    Ref<Object> movesBackground_;
};

}  // namespace game
