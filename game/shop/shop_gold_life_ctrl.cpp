/*
 * Sells lives of the goldLife kind one at a time, for coins or for a watched video. onUpdate
 * compares the count and the timer with what is shown and redraws only on a change, and the click
 * handlers test the conditions again before they act. While a video runs, watching_ keeps its
 * button off until the close event clears it.
 */
#include "game/shop/shop_gold_life_ctrl.h"

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/coin_shop.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"

namespace game {

using namespace engine::GameEnum;

DESCRIBE(ShopGoldLifeCtrl) {
    using C = ShopGoldLifeCtrl;
    c.field("GoldBuyBtn", &C::GoldBuyBtn_).field("SeeVideoBtn", &C::SeeVideoBtn_);
    c.field("recoveryCost", &C::recoveryCost_).field("lifeNumText", &C::lifeNumText_);
    c.field("lifeTime", &C::lifeTime_);
    c.operation("GoldBuyLifeClick", &C::GoldBuyLifeClick);
    c.operation("LookAdvertisementBuyLifeClick", &C::LookAdvertisementBuyLifeClick);
}

namespace {

const engine::Configure& lives() { return engine::Configure::Instance(); }
bool isFull() { return lives().goldLife() >= lives().GetMaxGoldLife(); }

}  // namespace

const engine::EventTable<ShopGoldLifeCtrl> ShopGoldLifeCtrl::events = {
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](ShopGoldLifeCtrl& shop, const engine::Payload&) {
         // Cleared before UpdateCost, which reads it to decide on the video button.
         shop.watching_ = false;
         shop.UpdateCost();
     }},
};

int ShopGoldLifeCtrl::price() {
    constexpr int oneLife = 28;  // row of the coin shop
    const GoldShopConf* row = ConfigManager::Instance().goldShopConfMan.GetInfo(oneLife);
    // Without the row in the table, the price comes from the engine's configuration.
    return row ? row->cost() : engine::Engine::Instance().engineConfig.GetInt("goldLifeRecoveryCost");
}

void ShopGoldLifeCtrl::onStart() {
    SeeVideoBtn_->object().setActive(MyAdRotator::current);
    // A video that isn't loaded yet is asked for now. Its button turns on in a later UpdateCost,
    // once IsVideoLoaded says so.
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    recoveryCost_->setText(std::to_string(price()));
}

void ShopGoldLifeCtrl::UpdateCost() {
    GoldBuyBtn_->setInteractable(!isFull());
    SeeVideoBtn_->setInteractable(!isFull() && !watching_ && MyAdRotator::current &&
                                  MyAdRotator::current->IsVideoLoaded());
}

void ShopGoldLifeCtrl::onUpdate() {
    const double left = lives().goldLifeTimer();
    const int count = lives().goldLife(), second = secondOf(left);
    // Texts and buttons are touched only when the shown second or the count changes. This also
    // sets the pace at which a newly loaded video is noticed.
    if (second == shownSecond_ && count == shownLives_) return;
    shownSecond_ = second;
    shownLives_ = count;
    UpdateCost();
    lifeNumText_->setText(concat(count, "/", lives().GetMaxGoldLife()));
    lifeTime_->setText(isFull() ? "IDS_COMMON_TOWER_9"
                                : Localization::With("IDS_COMMON_SHOPLIFE_WIN_2", timeText(left)));
}

void ShopGoldLifeCtrl::GoldBuyLifeClick() {
    // The payment stands last in the condition, so that nothing is paid when the lives are full. A
    // refused payment ends here too, before the life is given.
    if (isFull() || !CoinShop::pay(price(), ConsumeType::buyGoldLife)) return;
    engine::VavaraZodadaData::Instance().ItemsUpdate(propsType::pointGoldLife, OutputType::goldShop, 1);
}

void ShopGoldLifeCtrl::LookAdvertisementBuyLifeClick() {
    if (isFull() || watching_ || !MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    watching_ = true;
    UpdateCost();
    // Set before the video starts, so that the type is in place whenever the video ends.
    engine::VavaraZodadaData::Instance().VideoRequestType = "AddGoldLife1";
    MyAdRotator::current->ShowVideoFast();
}

}  // namespace game
