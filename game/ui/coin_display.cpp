#include "game/ui/coin_display.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CoinDisplay) {
    c.field("coinNum", &CoinDisplay::coinNum_).field("shopWin", &CoinDisplay::shopWin_);
    c.operation("OpenShop", &CoinDisplay::OpenShop);
}

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
};

void CoinDisplay::OpenShop() {
    if (!findObject("ShopActivityWin(Clone)")) PopupCreate::OpenPopup(shopWin_, false, "CanvasH");
}

void CoinDisplay::onStart() { show(engine::VavaraZodadaData::Instance().playerCoin()); }

}  // namespace game
