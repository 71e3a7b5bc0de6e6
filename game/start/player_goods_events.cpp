#include "game/start/player_goods_events.h"

#include "engine/board/level_loader.h"
#include "engine/level/level_controller.h"
#include "game/account/cloud_progress.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/player/player_goods.h"

namespace game {

using engine::Payload;

DESCRIBE(PlayerGoodsEvents) {}

namespace {

using Receiver = PlayerGoodsEvents;
PlayerGoods& data() { return PlayerGoods::instance(); }

// Pieces that lie on one another, or in a cell that isn't theirs.
void reportBoard(std::string_view event, const Payload& p) {
    const std::string& level = p[0].asText();
    Statistics::reportEvent(event, {{"Err", p[1].asText()}, {"Level", Statistics::padded(level)}});
}

void reportOutput(Receiver&, const Payload& p) {
    data().reportGain(p[0].as<engine::GameEnum::GoodsSource>(), p[1].asInt(), p[2].asInt(), p[3].asInt());
}

}  // namespace

const engine::EventTable<PlayerGoodsEvents> PlayerGoodsEvents::events = {
    {"EVENT_ROZOZADORIDATA_RESETPROPS", [](Receiver&, const Payload&) { data().reset(); }},
    {"EVENT_ROZOZADORIDATA_RESETPROPS_DICT",
     [](Receiver&, const Payload& p) {
         if (const auto record = p[0].as<Json>()) data().readGoodsFrom(*record);
     }},
    {"EVENT_ROZOZADORIDATA_CHANGEPROPS",
     [](Receiver&, const Payload& p) {
         data().change(p[0].as<engine::GameEnum::GoodsType>(), p[1].asInt(), p[2].asInt());
     }},
    {"EVENT_END_USER_OUTPUTDATA", reportOutput},
    {"EVENT_SEND_OUTPUT_USERDATA", reportOutput},
    {"EVENT_SET_DATAT_TO_FIREBASE",
     [](Receiver&, const Payload& p) { CloudProgress::instance().saveNumber(p[0].asText(), p[1].asInt()); }},
    {"EVENT_REMOVE_ADS",
     [](Receiver&, const Payload&) {
         if (Ads::current) Ads::current->removeAds();
     }},
    {"EVENT_SEND_EXCEPTION_LOGEVENT",
     [](Receiver&, const Payload& p) { Statistics::reportError(p[0].asInt(), p[1].asText()); }},
    {"EVENT_SEND_OVERLAP_LOG_EVENT",
     [](Receiver&, const Payload& p) { reportBoard(Statistics::levelErrorJewelOverlap, p); }},
    {"EVENT_SEND_NOTMATCH_LOG_EVENT",
     [](Receiver&, const Payload& p) { reportBoard(Statistics::levelErrorJewelNotMatch, p); }},
};

}  // namespace game
