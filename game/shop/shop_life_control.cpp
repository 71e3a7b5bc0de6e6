/*
 * Runs the window that sells lives for coins, for a video or for money. UpdateCost sets the coin
 * price and the buttons from the present lives; onUpdate calls it when the shown count or second
 * changes, and the events call it too. A purchase for coins is finished in its click handler,
 * while videos and purchases for money end in events, which close the window through leave.
 */
#include "game/shop/shop_life_control.h"

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/coin_shop.h"
#include "game/shop/products.h"
#include "game/shop/purchaser.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"

namespace game {

using namespace engine::GameEnum;

DESCRIBE(ShopLifeControl) {
    using C = ShopLifeControl;
    c.field("startsLevel", &C::startsLevel).field("offers", &C::offers_);
    c.field("GoldBuyBtn", &C::GoldBuyBtn_).field("SeeVideoBtn", &C::SeeVideoBtn_);
    c.field("MoneyBuyBtn", &C::MoneyBuyBtn_).field("MoneyBuyInfiniteBtn", &C::MoneyBuyInfiniteBtn_);
    c.field("recoveryCost", &C::recoveryCost_).field("moneyCost", &C::moneyCost_);
    c.field("infiniteCost", &C::infiniteCost_).field("infiniteTime", &C::infiniteTime_);
    c.field("lifeNumText", &C::lifeNumText_).field("NextLifeTime", &C::NextLifeTime_);
    c.operation("GoldBuyLifeClick", &C::GoldBuyLifeClick);
    c.operation("MoneyBuy5LifeClick", &C::MoneyBuy5LifeClick);
    c.operation("MoneyBuyHoursLifeClick", &C::MoneyBuyHoursLifeClick);
    c.operation("LookAdvertisementBuyLifeClick", &C::LookAdvertisementBuyLifeClick);
}

namespace {

// Handed over with the video request and compared with the text of the completion event, so that a
// video watched for something else doesn't close this window.
constexpr std::string_view videoForLife = "AddLife1";
constexpr int fiveLives = 16, hoursOfLives = 17;  // rows of what is sold for money

const engine::Configure& lives() { return engine::Configure::Instance(); }

// False while the time without limit runs, even if the count is below the maximum. Both the coin
// button and the video button depend on it.
bool canUseMore() { return lives().timerInfinite() <= 0 && lives().life() < lives().GetMaxLife(); }

void showPrice(Text& text, int product) {
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetInfo(product);
    // A product missing from the table shows an empty price.
    text.setText(row ? row->GetPriceStr() : "");
}

void buy(int product) {
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetInfo(product);
    if (row && Store::current) Purchaser::Instance().BuyProduct(row->PayID);
}

bool sellsLives(std::string_view product) {
    // The event names a product by its word, while the constants above are row IDs, so the row is
    // looked up to compare them. An unknown word counts as no lives.
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByWord(product);
    return row && (row->ID == fiveLives || row->ID == hoursOfLives);
}

}  // namespace

const engine::EventTable<ShopLifeControl> ShopLifeControl::events = {
    {"EVENT_AWARD_ADVIDEO_COMPLETE",
     [](ShopLifeControl& shop, const engine::Payload& p) {
         if (p[0].asText() == videoForLife) shop.leave();  // the life is the player's by now
     }},
    {"EVENT_PRODUCT_BOUGHT",
     [](ShopLifeControl& shop, const engine::Payload& p) {
         sellsLives(p[0].asText()) ? shop.leave() : shop.UpdateCost();  // coins, to buy them here
     }},
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](ShopLifeControl& shop, const engine::Payload&) {
         // canWatch, which UpdateCost calls, reads this flag, so it has to be cleared first.
         shop.watching_ = false;
         shop.UpdateCost();
     }},
};

int ShopLifeControl::price() {
    constexpr int allLives = 22;  // row of the coin shop
    const GoldShopConf* row = ConfigManager::Instance().goldShopConfMan.GetInfo(allLives);
    // The engine's configuration gives the price if the table has no such row.
    return row ? row->cost() : engine::Engine::Instance().engineConfig.GetInt("recoveryCostPerLife");
}

void ShopLifeControl::onStart() {
    // Over the start window, or without a store, both money buttons are hidden.
    const bool sells = Store::current && !startsLevel;
    SeeVideoBtn_->object().setActive(MyAdRotator::current);
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    MoneyBuyBtn_->object().setActive(sells);
    MoneyBuyInfiniteBtn_->object().setActive(sells);
    showPrice(*moneyCost_, fiveLives);
    showPrice(*infiniteCost_, hoursOfLives);
    infiniteTime_->setText(minutesText(Products::minutesOfLives));

    constexpr float rest = 770;  // what stands above and below the offers
    LayoutRect& window = *object().rect();
    // Only the height follows the offers: if they need 400, the window becomes 1170 high. This
    // comes after the buttons are switched and the texts set, as those may change what the offers
    // need.
    window.setSize({window.width(), rest + offers_->preferredSize().y});
    UpdateCost();
}

void ShopLifeControl::UpdateCost() {
    const bool unlimited = lives().timerInfinite() > 0;
    recoveryCost_->setText(std::to_string(price()));
    GoldBuyBtn_->setInteractable(canUseMore());
    SeeVideoBtn_->setInteractable(canWatch());
    // Full lives don't stop a purchase for money, as they do for coins and videos; only a running
    // time without limit does.
    MoneyBuyBtn_->setInteractable(!unlimited);
    MoneyBuyInfiniteBtn_->setInteractable(!unlimited);
}

void ShopLifeControl::onUpdate() {
    const bool unlimited = lives().timerInfinite() > 0, full = lives().life() >= lives().GetMaxLife();
    // Either the rest of the time without limit or the time on the life timer, so that one
    // comparison of seconds serves both.
    const double left = unlimited ? lives().timerInfinite() : lives().timer();
    const int second = secondOf(left);
    // shownLives_ starts at -1, which differs from any count of zero or more, so the first call
    // draws everything.
    if (second == shownSecond_ && lives().life() == shownLives_) return;
    shownSecond_ = second;
    shownLives_ = lives().life();
    UpdateCost();
    lifeNumText_->setText(unlimited ? timeText(left) : concat(shownLives_, "/", lives().GetMaxLife()));
    // The time without limit goes before full lives, as both can be true at once.
    NextLifeTime_->setText(unlimited ? "IDS_COMMON_SHOPLIFE_WIN_2_2"
                           : full    ? "IDS_COMMON_SHOPLIFE_WIN_2_1"
                                     : Localization::With("IDS_COMMON_SHOPLIFE_WIN_2", timeText(left)));
}

void ShopLifeControl::GoldBuyLifeClick() {
    // The price is the same however many are missing: with a maximum of 5 and 2 left, it buys 3.
    // The test for none missing comes before the payment, so that full lives cost nothing.
    const int missing = lives().GetMaxLife() - lives().life();
    if (missing <= 0 || !CoinShop::pay(price(), ConsumeType::buyLife)) return;
    engine::VavaraZodadaData::Instance().ItemsUpdate(propsType::pointLife, OutputType::goldShop, missing);
    leave();
}

void ShopLifeControl::MoneyBuy5LifeClick() { buy(fiveLives); }
void ShopLifeControl::MoneyBuyHoursLifeClick() { buy(hoursOfLives); }

// The map's shop has videos from a level on; where a level waits for a life there is always one.
bool ShopLifeControl::canWatch() const {
    // The opened level must be above the limit, not just at it: with a limit of 10, level 10 has
    // no videos yet and level 11 has.
    const bool open = startsLevel || engine::VavaraZodadaData::Instance().openedLevel >
                                         engine::Engine::Instance().engineConfig.GetAdOpenLevel();
    return open && !watching_ && canUseMore() && MyAdRotator::current &&
           MyAdRotator::current->IsVideoLoaded();
}

void ShopLifeControl::LookAdvertisementBuyLifeClick() {
    if (!canWatch()) return;
    // Set before UpdateCost, so that the video button goes off at once and a second tap fails in
    // canWatch.
    watching_ = true;
    UpdateCost();
    engine::VavaraZodadaData::Instance().VideoRequestType = videoForLife;
    MyAdRotator::current->ShowVideoFast();
}

void ShopLifeControl::leave() {
    // Brings price and buttons up to date with the new lives before the window begins to close.
    UpdateCost();
    object().get<Popup>()->Close();
}

}  // namespace game
