#include "game/ui/coin_display.h"

#include "engine/core/vavara_zodada_data.h"

namespace game {

DESCRIBE(CoinDisplay) { c.field("coinNum", &CoinDisplay::coinNum_); }

const engine::EventTable<CoinDisplay> CoinDisplay::events = {
    {"EVENT_UPDATE_COIN", [](CoinDisplay& display, const engine::Payload& p) { display.show(p[0].asInt()); }},
};

void CoinDisplay::onStart() { show(engine::VavaraZodadaData::Instance().playerCoin()); }

}  // namespace game
