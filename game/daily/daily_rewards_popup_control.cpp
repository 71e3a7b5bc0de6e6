#include "game/daily/daily_rewards_popup_control.h"

#include "engine/core/output_type.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/daily/daily_rewards.h"
#include "game/daily/sign_in.h"
#include "game/home/gift_control.h"
#include "game/online/fire_base_warp.h"
#include "game/player/game_day.h"
#include "game/player/user_data_handle.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/drawing/clip_area.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DailyRewardControl) {
    using C = DailyRewardControl;
    c.field("curDay", &C::curDay).field("ground", &C::ground_).field("DayText", &C::DayText_);
    c.field("icons", &C::icons_).field("IsGetPic", &C::IsGetPic_);
}

DESCRIBE(Sigin30GiftCtrl) {
    using C = Sigin30GiftCtrl;
    c.field("day", &C::day).field("giftImage", &C::giftImage_).field("giftGotImage", &C::giftGotImage_);
}

DESCRIBE(DailyRewardsPopupControl) {
    using C = DailyRewardsPopupControl;
    c.field("GetObj", &C::GetObj_).field("GetOkObj", &C::GetOkObj_).field("NextTimeText", &C::NextTimeText_);
    c.field("signIn30Progress", &C::signIn30Progress_).field("giftItemsShow", &C::giftItemsShow_);
    c.field("giftItems", &C::giftItems_).field("giftText", &C::giftText_);
    c.operation("GetAwardBtn", &C::GetAwardBtn);
    c.operation("ShowSignIn30GiftBtnOnClick", &C::ShowSignIn30GiftBtnOnClick);
    c.operation("CloseAllSignIn30GiftItems", &C::CloseAllSignIn30GiftItems);
}

namespace {

void addIcons(Object& parent, int day, float scale) {
    const DailyAwardInfo* row = ConfigManager::Instance().dailyCheckInConfMan.GetInfo(day);
    if (!row) return;
    for (const engine::GameItemConf& good : row->awardItemList) {
        Object& icon = *clone(Template("game/ui/frame/ItemIconInGift"), &parent);
        icon.get<ItemIconControl>()->SetInfo(good);
        icon.setLocalScale({scale, scale});
    }
}

// The bar has room for the gifts, which stand where the days before them end.
float wayThroughMonth(int signIns) {
    constexpr float gift = 3, whole = 42;
    float way = float(signIns);
    for (const int day : SignIn30::giftDays) way += signIns > day ? gift : signIns == day ? gift / 2 : 0;
    return way / whole;
}

}  // namespace

void DailyRewardControl::onStart() {
    addIcons(*icons_, curDay, 0.72f);
    getUpdate();
}

void DailyRewardControl::getUpdate() {
    const int today = SignIn::day();
    const bool due = curDay == today && SignIn::canTake();
    const bool got = curDay < today || (curDay == today && !due);
    ground_->picture = Picture(due ? "dayTile_gold" : got ? "dayTile_off" : "dayTile_neutral");
    IsGetPic_->setActive(got);
    icons_->get<OpacityGroup>()->alpha = got ? 0.45f : 1;
    if (ClipPlayer& clips = *object().get<ClipPlayer>(); due)
        clips.play();
    else
        clips.stop();
    DayText_->setText(curDay == today       ? "IDS_COMMON_DAILYREWARD_6"
                      : curDay == today + 1 ? "IDS_COMMON_DAILYREWARD_7"
                                            : Localization::With("IDS_COMMON_DAILYREWARD_1", curDay));
}

void Sigin30GiftCtrl::getUpdate() {
    const bool got = SignIn30::IsSignIn30GiftGot(day);
    giftImage_->setActive(!got);
    giftGotImage_->setActive(got);
}

void DailyRewardsPopupControl::onStart() { getUpdate(); }

void DailyRewardsPopupControl::getUpdate() {
    GetObj_->setActive(SignIn::canTake());
    GetOkObj_->setActive(!SignIn::canTake());
    signIn30Progress_->setValue(wayThroughMonth(SignIn30::SignIn30CurDay()));
    for (DailyRewardControl* tile : findComponents<DailyRewardControl>()) tile->getUpdate();
    if (auto* row = findComponent<DailyRewards>()) row->refresh();
    for (Sigin30GiftCtrl* gift : findComponents<Sigin30GiftCtrl>()) gift->getUpdate();
}

// The next day may begin while the window is open.
void DailyRewardsPopupControl::onUpdate() {
    const double left = secondsOfToday();
    if (secondOf(left) == shownSecond_) return;
    shownSecond_ = secondOf(left);
    NextTimeText_->setText(timeText(left));
    if (GetObj_->active() != SignIn::canTake()) getUpdate();
}

void DailyRewardsPopupControl::GetAwardBtn() {
    if (!SignIn::canTake()) return;
    const int day = SignIn::day();
    CloseAllSignIn30GiftItems();
    GiftControl::Give({.goods = SignIn::take(),
                       .source = engine::GameEnum::OutputType::dailySign,
                       .closed = [self = Ref<DailyRewardsPopupControl>(this)] {
                           if (self) self->object().get<Popup>()->Close();
                       }});
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_DAILYREWARDS, day, 0);
    UserDataHandle::count(UserDataHandle::sign);
    getUpdate();
}

void DailyRewardsPopupControl::ShowSignIn30GiftBtnOnClick(int day) {
    const int missing = day - SignIn30::SignIn30CurDay();
    const bool again = std::exchange(shownGift_, 0) == day;
    giftItemsShow_->setActive(false);
    if (again || missing <= 0 || SignIn30::IsSignIn30GiftGot(day)) return;
    shownGift_ = day;
    destroyChildren(*giftItems_);
    addIcons(*giftItems_, day, 0.72f);
    giftText_->setText(Localization::With("IDS_COMMON_DAILYREWARD_5", missing));
    giftItemsShow_->setActive(true);
}

void DailyRewardsPopupControl::CloseAllSignIn30GiftItems() {
    shownGift_ = 0;
    giftItemsShow_->setActive(false);
}

}  // namespace game
