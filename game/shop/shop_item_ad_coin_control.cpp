/*
 * Offers coins for a watched video and shows how long the player must wait for the next one.
 * onUpdate asks the rules for the time and sets button and countdown, and WatchAD asks them again
 * at the click.
 */
#include "game/shop/shop_item_ad_coin_control.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/text.h"

namespace game {

DESCRIBE(ShopItemAdCoinControl) {
    using C = ShopItemAdCoinControl;
    c.field("watchAdButton", &C::watchAdButton_).field("countDownText", &C::countDownText_);
    c.operation("WatchAD", &C::WatchAD);
}

void ShopItemAdCoinControl::onUpdate() {
    RozozaDoriData& rules = RozozaDoriData::Instance();
    const double left = rules.timeToCoinVideo();
    watchAdButton_->object().setActive(left <= 0);
    watchAdButton_->setInteractable(rules.IsAdReady());
    // Whole minutes, or -1 once the wait is over, so that the text is written only when the minute
    // changes. 3900 seconds give 65, shown as 1h5m; at -1 the text is hidden.
    const int minute = left > 0 ? int(left / 60) : -1;
    if (std::exchange(shownMinute_, minute) == minute) return;
    countDownText_->object().setActive(left > 0);
    countDownText_->setText(platform::format("{0}h{1}m", minute / 60, minute % 60));
}

void ShopItemAdCoinControl::WatchAD() {
    if (!RozozaDoriData::Instance().IsAdReady() || !RozozaDoriData::Instance().CanWatchAdForGold()) return;
    engine::VavaraZodadaData::Instance().VideoRequestType = "FreeCoin";
    MyAdRotator::current->ShowVideoFast();
}

}  // namespace game
