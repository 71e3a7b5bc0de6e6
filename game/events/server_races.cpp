#include "game/events/server_races.h"

#include <map>

#include "engine/core/event_system.h"
#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/events/server_event_process.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/live/event_button.h"
#include "game/live/level_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/notify_mgr.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/services/device.h"

namespace game {

namespace {

void report(int level) {
    const SwitchRuntimeMan& switches = SwitchRuntimeMan::Instance();
    const bool turtles = switches.IsOpen(ServerRaces::switchType::turtleRace);
    const bool cup = switches.IsOpen(ServerRaces::switchType::GoldenCupRace);
    if (turtles || cup) ServerEventProcess::SendTurtleContestProgress(level, !turtles, cup);
}

const LevelEvent wins(ServerRaces::switchType::turtleRace, {.won = [](const LevelResult& level, int) {
                          if (!level.loop && !level.tower) report(level.number);
                          return 0;  // nothing to show before the server has answered
                      }});

}  // namespace

void ServerRaces::open(std::string_view window) {
    if (Device::shared().networkReachable())
        PopupCreate::OpenOnce(window, "CanvasH");
    else
        engine::EventSystem::Instance().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE",
                                                  "IDS_CROWN_RANKING_2");
}

void ServerRaces::play(Object& window) {
    window.get<Popup>()->Close();
    if (OpenMap::current) OpenMap::current->HandObjMapClick();
}

void ServerRaces::reward(switchType race, const std::vector<engine::GameItemConf>& goods,
                         std::string_view title) {
    GiftControl::Give({.goods = goods,
                       .source = engine::GameEnum::OutputType::turtleRace,
                       .title = std::string(title),
                       .closed = [race] {
                           if (OpenMap::current) EventButton::open(race);
                       }});
}

void ServerRaces::remindOfEnd(std::string_view title, std::string_view text, int seconds) {
    static std::map<std::string_view, int> notices;
    if (seconds <= 0) return;
    int& notice = notices.try_emplace(title, NotifyMgr::none).first->second;
    const int accepted = NotifyMgr::Instance().GenerateCalendarNotify(
        {Localization::Get(title), Localization::Get(text), double(seconds)}, notice);
    if (accepted != NotifyMgr::none) notice = accepted;
}

void ServerRaces::give(int levels) {
    for (; levels > 0; --levels) report(engine::VavaraZodadaData::Instance().openedLevel);
    ServerEventProcess::RequestServerActivityData();
}

}  // namespace game
