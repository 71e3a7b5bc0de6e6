// The window in which a level that has run out of moves may go on: the player gets more moves, or gives up.
// PopDlgManager opens it and reads from the level's mode what became of it.
#pragma once

#include "game/hud/fruit_counter.h"
#include "game/hud/move_offer.h"
#include "platform/base/clock.h"
#include "platform/ui/button.h"

namespace game {

class LoadingBoard : public Component {
    COMPONENT(LoadingBoard, Component)
  public:
    // A video for more moves was begun, and has yet to bring them.
    static inline bool InLoadingBoardAD = false;
    static inline DateTime WatchAdTime;
    // When the game is closed during one that has run long enough, its moves are given as the level goes on.
    static void KeepWatchedVideo();
    static bool GiveKeptMoves();  // false: there are none

    void onCreate() override;
    void onUpdate() override;

    void AddExtraMovesClick();
    void CloseWin();  // gives up

  private:
    void ShowBuyMoveItem();

    MoveOffer offer_;
    Ref<Object> buyMoveItems_;  // the row of goods
    Template buyMoveItem_;
    Ref<Text> BuyCostText_;
    Ref<Object> noFreeObj_;  // the coin beside the price
    std::vector<Ref<FruitCounter>> targets_;
};

}  // namespace game
