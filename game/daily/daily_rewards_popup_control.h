// The window of the daily sign-in (content/templates/UI/Daily/DailyRewardsPopup.xml): a tile for each of the
// seven days, and the way through the month with its gifts. What it shows is sign_in.h's.
#pragma once

#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

// A day's tile.
class DailyRewardControl : public Component {
    COMPONENT(DailyRewardControl, Component)
  public:
    int curDay = 1;
    void onStart() override;
    void getUpdate();

  private:
    Ref<Image> ground_;
    Ref<Text> DayText_;
    Ref<Object> icons_, IsGetPic_;
};

// A gift of the month; a tap shows what is in it.
class Sigin30GiftCtrl : public Component {
    COMPONENT(Sigin30GiftCtrl, Component)
  public:
    int day = 8;
    void getUpdate();

  private:
    Ref<Object> giftImage_, giftGotImage_;
};

class DailyRewardsPopupControl : public Component {
    COMPONENT(DailyRewardsPopupControl, Component)
  public:
    void onStart() override;
    void onUpdate() override;
    void GetAwardBtn();
    void ShowSignIn30GiftBtnOnClick(int day);
    void CloseAllSignIn30GiftItems();

  private:
    void getUpdate();

    Ref<Object> GetObj_, GetOkObj_;
    Ref<Text> NextTimeText_;
    Ref<Slider> signIn30Progress_;
    Ref<Object> giftItemsShow_, giftItems_;  // the bubble over a gift
    Ref<Text> giftText_;
    int shownGift_ = 0, shownSecond_ = -1;
};

}  // namespace game
