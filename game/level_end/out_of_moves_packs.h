// The cards below the board of a level that has run out of moves: packs for money, and moves to go on with
// (board_offer.h). There is a page for each, which the player turns.
#pragma once

#include "game/shop/board_offer.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"

namespace game {

class OutOfMovesPacks : public Component {
    COMPONENT(OutOfMovesPacks, Component)
  public:
    void onCreate() override;

  private:
    void onBeginDrag();
    void onEndDrag();
    int page() const;  // that the content is nearest to
    void updateDots(int page);

    Ref<ScrollView> scroll_;
    Ref<Object> dots_;
    Template card_, dot_;
    int pages_ = 0, startDragPageIndex_ = 0;
    TweenHandle snap_;
};

class OutOfMovesPack : public Component {
    COMPONENT(OutOfMovesPack, Component)
  public:
    void show(const BoardOffer::Card& card);
    void buy() { BoardOffer::buy(card_); }

  private:
    BoardOffer::Card card_;
    Ref<Object> goods_;
    Ref<Image> picture_;
    Ref<Text> moneyText_;
};

}  // namespace game
