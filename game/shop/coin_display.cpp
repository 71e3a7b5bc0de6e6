#include "game/shop/coin_display.h"

#include "engine/core/player.h"
#include "game/player/player_goods.h"
#include "game/shop/coin_shop.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(CoinDisplay) { c.field("coinNum", &CoinDisplay::coinNum_); }
DESCRIBE(CoinShopButton) {
    c.field("coinRedDot", &CoinShopButton::coinRedDot_);
    c.operation("OpenShop", &CoinShopButton::openShop);
}

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
    // Out of a reward's window: they have arrived where they flew to.
    {"EVENT_GET_COIN", [](CoinDisplay& display, const engine::Payload&) { display.onStart(); }},
};

void CoinDisplay::onStart() { show(engine::Player::instance().coins()); }

void CoinShopButton::onCreate() { object().setActive(CoinShop::sells()); }

void CoinShopButton::onUpdate() {
    constexpr double often = 0.5;
    if (!coinRedDot_ || gameClock().now() - refreshed_ < often) return;
    refreshed_ = gameClock().now();
    const PlayerGoods& data = PlayerGoods::instance();
    coinRedDot_->setActive(data.hasVideoReady() && data.canWatchCoinVideo());
}

void CoinShopButton::openShop() { CoinShop::open(); }

}  // namespace game
