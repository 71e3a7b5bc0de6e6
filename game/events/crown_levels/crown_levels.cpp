#include "game/events/crown_levels/crown_levels.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/game_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/crown_levels/next_crown_level.h"
#include "game/events/server_event_process.h"
#include "game/events/server_races.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/hooks.h"
#include "game/live/event_period.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/kw_client.h"
#include "game/online/kw_server_game_data.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"
#include "platform/services/device.h"

namespace game {

DESCRIBE(NextCrownLevel) {}

static const Hooks::Fill ownMap(Hooks::mapOfEvent, [] {
    return CrownLevels::showsMap() ? std::string_view(CrownLevels::map) : std::string_view();
});

using engine::GameEnum::switchType;

namespace {

constexpr std::string_view guide = "UI/Events/crownGuidePop";

LoopLevelData& data() { return LoopLevelData::Instance(); }
Kw_ServerGameData& server() { return Kw_ServerGameData::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

int won(const LevelResult& level, int) {
    if (level.loop) data().CompletLevel(level.stars);
    return 0;  // their own map shows them
}

void give(int crowns) {
    data().crownCount += crowns;
    ServerEventProcess::SendCrownCountToServer(data().crownCount);
}

void wipe() {
    data().Reset();
    data().playCount.reset();
    data().openIndex.reset();
}

const LiveEvent event(
    switchType::loopLevel,
    {.window = guide,
     .picture = "crownLevels",
     .side = EventButton::Side::left,
     .pressed = CrownLevels::open,
     .waiting = [] { return int(data().GetAwards().size()) + (CrownLevels::groupPrizeRank() > 0); },
     .allowed = LoopLevelData::isReached,
     .timeLeft =
         [] {
             return Kw_Client::hasServer() ? server().crownGroupActivityData.secondsLeft()
                                           : EventPeriod::asInTable;
         },
     .newPeriod = [] { data().beginPeriod(); },
     .wiped = wipe,
     .levels = {.won = won},
     .give = give});

// The player is told what keeps him from playing where the server runs them.
bool canPlay() {
    if (!Kw_Client::hasServer()) return true;
    if (!Device::shared().networkReachable()) {
        bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_CROWN_RANKING_2");
        return false;
    }
    if (server().CompareClientVersionToServerVersion()) return true;
    const Callback update = [] {
        Device::shared().openAddress(engine::GameConfig::Instance().GooglePlusURL);
    };
    bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_COMMON_LOOPLEVEL_3",
                    "IDS_COMMON_VERSION_UPDATE_WIN_0", update);
    return false;
}

}  // namespace

bool CrownLevels::isOpen() { return SwitchRuntimeMan::Instance().IsOpen(switchType::loopLevel); }

// At the start the server hasn't told yet whether the period goes on.
bool CrownLevels::showsMap() {
    const bool unknown = Kw_Client::hasServer() && server().crownGroupActivityData.openIndex == 0;
    return data().inCrownMap == 1 && (isOpen() || (unknown && LoopLevelData::isReached()));
}

void CrownLevels::open() {
    constexpr int crowns = 1, prize = 2;  // of the ranking's window
    if (const int rank = groupPrizeRank(); rank > 0)
        return bus().PushEvent("EVENT_OPEN_CROWNRANKING", crowns, prize, rank);
    const Ref<NextCrownLevel> here = NextCrownLevel::current;
    if (here && !data().GetAwards().empty()) return here->ChestClick();
    if (!canPlay()) return;
    if (here)
        here->LevelClick();
    else if (data().inCrownMap == 0)
        showGuide();
    else
        toMap();
}

void CrownLevels::toMap() { OpenMap::current->openScene(std::string(map)); }

void CrownLevels::play() {
    if (!canPlay()) return;
    if (!engine::Configure::Instance().canPlay()) return OpenMap::current->LifeButtonClick();
    const int level = data().GetNextLoopLevelId();
    if (level < 1) return;
    engine::KwGameData::CurrentLevel = level;
    OpenMap::current->ObjectivesButtonClick(engine::GameEnum::levelCategory::loop);
}

bool CrownLevels::guideIsDue() {
    const bool newLevels = data().kept == 1 && engine::VavaraZodadaData::Instance().completedLevel <
                                                   engine::KwMapData::Instance().maxLevel;
    return !data().guideSeen && data().inCrownMap == 0 && isOpen() && !newLevels;
}

void CrownLevels::showGuide() {
    data().guideSeen = true;
    PopupCreate::OpenOnce(guide, "CanvasH");
}

bool CrownLevels::areRanked() {
    return Kw_Client::hasServer() && isOpen() && server().CompareClientVersionToServerVersion();
}

int CrownLevels::groupPrizeRank() {
    const int rank = server().lastCrownGroupRank;
    return GetCrownGroupAward(rank) ? rank : 0;
}

void CrownLevels::takeGroupPrize() {
    const auto* goods = GetCrownGroupAward(std::exchange(server().lastCrownGroupRank, 0));
    if (goods)
        GiftControl::Give({.goods = *goods,
                           .source = engine::GameEnum::OutputType::crownGroupRank,
                           .title = "IDS_CROWN_LEVELS_1"});
}

void CrownLevels::followServer() {
    const ServerActivityData& period = server().crownGroupActivityData;
    if (!period.isOpen || !isOpen()) return;
    if (data().openIndex != period.openIndex)
        data().OpenActivity(period.openIndex);
    else if (data().crownCount > server().crownCount)
        ServerEventProcess::SendCrownCountToServer(data().crownCount);
    if (data().crownCount > 0)
        ServerRaces::remindOfEnd("IDS_NOTIFY_CROWNRANK_TITLE", "IDS_NOTIFY_CROWNRANK_TEXT",
                                 period.secondsLeft());
}

}  // namespace game
