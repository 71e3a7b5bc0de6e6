#include "game/ui/coin_display.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/shop/coin_shop.h"

namespace game {

DESCRIBE(CoinDisplay) { c.field("coinNum", &CoinDisplay::coinNum_); }
DESCRIBE(CoinShopButton) { c.operation("OpenShop", &CoinShopButton::OpenShop); }

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
    // Out of a reward's window: they have arrived where they flew to.
    {"EVENT_GET_COIN", [](CoinDisplay& display, const engine::Payload&) { display.onStart(); }},
};

void CoinDisplay::onStart() { show(engine::VavaraZodadaData::Instance().playerCoin()); }

void CoinShopButton::onCreate() { object().setActive(CoinShop::sells()); }
void CoinShopButton::OpenShop() { CoinShop::open(); }

}  // namespace game
