#include "game/ui/coin_display.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/shop/coin_shop.h"

namespace game {

DESCRIBE(CoinDisplay) {
    c.field("coinNum", &CoinDisplay::coinNum_).field("shopButton", &CoinDisplay::shopButton_);
    c.operation("OpenShop", &CoinDisplay::OpenShop);
}

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
};

void CoinDisplay::OpenShop() { CoinShop::open(); }

void CoinDisplay::onStart() {
    show(engine::VavaraZodadaData::Instance().playerCoin());
    if (shopButton_) shopButton_->setActive(CoinShop::sells());
}

}  // namespace game
