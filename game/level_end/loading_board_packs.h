// The cards below the board of a level that has run out of moves: packs for money, and moves to go on with
// (board_offer.h). There is a page for each, which the player turns.
#pragma once

#include "game/shop/board_offer.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"

namespace game {

using namespace platform;

class LoadingBoardPacks : public Component {
    COMPONENT(LoadingBoardPacks, Component)
  public:
    void onCreate() override;

  private:
    void OnBeginDrag();
    void OnEndDrag();
    int page() const;  // that the content is nearest to
    void UpdateDots(int page);

    Ref<ScrollView> scroll_;
    Ref<Object> dots_;
    Template card_, dot_;
    int pages_ = 0, startDragPageIndex_ = 0;
    TweenHandle snap_;
};

class BoardPackControl : public Component {
    COMPONENT(BoardPackControl, Component)
  public:
    void show(const BoardOffer::Card& card);
    void Buy() { BoardOffer::buy(card_); }

  private:
    BoardOffer::Card card_;
    Ref<Object> goods_;
    Ref<Image> picture_;
    Ref<Text> MoneyText_;
};

}  // namespace game
