#include "game/start/rozoza_dori_data_event_receiver.h"

#include "engine/board/level_loader.h"
#include "engine/level/game_manager.h"
#include "game/account/fire_base_database_handle.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"

namespace game {

using engine::Payload;

DESCRIBE(RozozaDoriDataEventReceiver) {}

namespace {

using Receiver = RozozaDoriDataEventReceiver;
RozozaDoriData& data() { return RozozaDoriData::Instance(); }

// Pieces that lie on one another, or in a cell that isn't theirs.
void reportBoard(std::string_view event, const Payload& p) {
    const std::string& level = p[0].asText();
    FireBaseWarp::LogEvent(event, {{"Err", p[1].asText()}, {"Level", FireBaseWarp::padded(level)}});
}

void reportOutput(Receiver&, const Payload& p) {
    data().SendUserOutputDataToWeb(p[0].as<engine::GameEnum::OutputType>(), p[1].asInt(), p[2].asInt(),
                                   p[3].asInt());
}

}  // namespace

const engine::EventTable<RozozaDoriDataEventReceiver> RozozaDoriDataEventReceiver::events = {
    {"EVENT_ROZOZADORIDATA_RESETPROPS", [](Receiver&, const Payload&) { data().ResetPropsData(); }},
    {"EVENT_ROZOZADORIDATA_RESETPROPS_DICT",
     [](Receiver&, const Payload& p) {
         if (const auto record = p[0].as<Json>()) data().ReadPropsDataFromDict(*record);
     }},
    {"EVENT_ROZOZADORIDATA_CHANGEPROPS",
     [](Receiver&, const Payload& p) {
         data().ChangePropsCount(p[0].as<engine::GameEnum::propsType>(), p[1].asInt(), p[2].asInt());
     }},
    {"EVENT_END_USER_OUTPUTDATA", reportOutput},
    {"EVENT_SEND_OUTPUT_USERDATA", reportOutput},
    {"EVENT_SEND_USERENDDATA_TO_WEB",
     [](Receiver&, const Payload&) {
         data().SendUserEndDataToWeb(engine::GameManager::current->UserLevelEnd);
     }},
    {"EVENT_SET_DATAT_TO_FIREBASE",
     [](Receiver&, const Payload& p) {
         FirebaseDatabaseHandle::Instance().SaveGameDataNormalToFirebase(p[0].asText(), p[1].asInt());
     }},
    {"EVENT_REMOVE_ADS",
     [](Receiver&, const Payload&) {
         if (MyAdRotator::current) MyAdRotator::current->RemoveAds();
     }},
    {"EVENT_SEND_EXCEPTION_LOGEVENT",
     [](Receiver&, const Payload& p) { FireBaseWarp::ExceptionLogEvent(p[0].asInt(), p[1].asText()); }},
    {"EVENT_SEND_OVERLAP_LOG_EVENT",
     [](Receiver&, const Payload& p) { reportBoard(FireBaseWarp::LEVEL_ERROR_JEWEL_OVERLAP, p); }},
    {"EVENT_SEND_NOTMATCH_LOG_EVENT",
     [](Receiver&, const Payload& p) { reportBoard(FireBaseWarp::LEVEL_ERROR_JEWEL_NOTMATCH, p); }},
    // Coins that the end of a level brings.
    {"EVENT_GAMEMANAGER_STARTGAME", [](Receiver&, const Payload&) { data().levelGold = 0; }},
    {"LEVELCOMPLETE_TARGET_GOLD_ADD", [](Receiver&, const Payload&) { ++data().levelGold; }},
    {"LEVELCOMPLETE_TARGET_GOLD_ADD_NUM",
     [](Receiver&, const Payload& p) { data().levelGold = p[0].asInt(); }},
};

}  // namespace game
