#include "game/shop/coin_display.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/player/rozoza_dori_data.h"
#include "game/shop/coin_shop.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(CoinDisplay) { c.field("coinNum", &CoinDisplay::coinNum_); }
DESCRIBE(CoinShopButton) {
    c.field("coinRedDot", &CoinShopButton::coinRedDot_);
    c.operation("OpenShop", &CoinShopButton::OpenShop);
}

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
    // Out of a reward's window: they have arrived where they flew to.
    {"EVENT_GET_COIN", [](CoinDisplay& display, const engine::Payload&) { display.onStart(); }},
};

void CoinDisplay::onStart() { show(engine::VavaraZodadaData::Instance().playerCoin()); }

void CoinShopButton::onCreate() { object().setActive(CoinShop::sells()); }

void CoinShopButton::onUpdate() {
    constexpr double often = 0.5;
    if (!coinRedDot_ || gameClock().now() - refreshed_ < often) return;
    refreshed_ = gameClock().now();
    const RozozaDoriData& data = RozozaDoriData::Instance();
    coinRedDot_->setActive(data.IsAdReady() && data.CanWatchAdForGold());
}

void CoinShopButton::OpenShop() { CoinShop::open(); }

}  // namespace game
