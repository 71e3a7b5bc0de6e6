#include "game/start/game_main.h"

#include <cmath>

#include "engine/board/item_configs.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/event_system_man.h"
#include "engine/core/game_config.h"
#include "engine/core/log_util.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/ads/open_interstitial.h"
#include "game/config/config_manager.h"
#include "game/flow/ai_manager.h"
#include "game/home/game_event_process.h"
#include "game/hooks.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/online/web_records.h"
#include "game/player/game_day.h"
#include "game/player/rozoza_dori_data.h"
#include "game/start/activity_data_event_receiver.h"
#include "game/start/late_services.h"
#include "game/start/rozoza_dori_data_event_receiver.h"
#include "game/ui/notify_mgr.h"
#include "platform/app/application.h"
#include "platform/app/window.h"
#include "platform/services/device.h"

namespace game {

using engine::GameManager;

DESCRIBE(GameMain) {}

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

void readSettings() {
    engine::Engine& engine = engine::Engine::Instance();
    const ConfigManager& config = ConfigManager::Instance();
    engine.Init(config.LoadGameConfigDict(), config.LoadGameConfigStrDict());
    engine.engineConfig.SetJewelMoveConfig(FireBaseABVersion::GetABValue(FireBaseABVersion::JEWEL_MOVE) == 0);
    player().Jewel3DModle_ABValue = FireBaseABVersion::GetABValue(FireBaseABVersion::JEWEL_3DMODLE);
}

void fillHooks() {
    GameMain::SetEngineDelegate();
    GameMain::SetConfigManagerHandler();
}

void loadTables() {
    ConfigManager& config = ConfigManager::Instance();
    config.Load();
    // Without a table of pages the highest level that was ever known stays, and so does the player's
    // progress.
    engine::KwMapData& map = engine::KwMapData::Instance();
    const int before = map.GetSavedMaxLevel();
    if (const int last = config.backgroundConfMan.maxLevel; last > 0) {
        if (before > 0 && before < last) Hooks::roadGrows(before);
        map.SetMaxLevel(last);
    } else {
        map.maxLevel = std::max(before, 0);
    }
    engine::N_ItemConfigs::Instance().Load();
}

void makeReceivers() {
    engine::EventSystemMan::Instance().Check();
    RozozaDoriDataEventReceiver::Instance().Create();
    ActivityDataEventReceiver::Instance().Create();
    GameEventProcess::Instance().Create();
}

// What is noted once in a player's life, at the first start of all.
void readPlayer() {
    platform::Settings& settings = platform::Settings::shared();
    if (!settings.has("SD_RegisterTime"))
        settings.setText("SD_RegisterTime", platform::Clock::shared().local().text());
    if (!settings.has("first_login_versioncode"))  // 0 for players from before it was noted
        settings.setInt("first_login_versioncode",
                        player().firstLoading == 1 ? 0 : platform::Device::shared().versionCode());
    RozozaDoriData::Instance();
    AiManager::Instance().initData();
}

void beginReports() {
    if (engine::GameConfig::Instance().isQA) engine::LogUtil::Instance().StartLog();
    UserEventHandle::SendPaySDKEvent(UserEventHandle::IAPEventStep::GameStart);
    RozozaDoriData& data = RozozaDoriData::Instance();
    if (engine::Stored<int> known{"is_first_login"}; player().firstLoading == 0 && known == 0) {
        known = 1;
        data.SendFirstLgoinToFirebase = true;
        data.SendUserRegisterData();
    }
    data.SendUserLoginData(false);
    OpenInterstitial::report("intrsnotcomplete");
    OpenInterstitial::level.reset();
    const platform::Window* window = platform::Application::shared().window();
    if (engine::Stored<int> checked{"ASTCSupportChecked"}; window && checked == 0) {
        checked = 1;
        UserEventHandle::SendASTCSupportEvent(window->readsAstc());
    }
}

// What lives through all scenes from here on.
void stayAwake() {
    GameMain::Instance();
    GameDay::Instance().Create();
    NotifyMgr::Instance();
}

void sendReminders() {
    NotifyMgr::Instance().ScheduleLifeFullNotify();
    NotifyMgr::Instance().ScheduleAFKDaysNotify();
}

constexpr GameMain::Step allSteps[] = {
    {"settings", readSettings},   {"hooks", fillHooks},   {"tables", loadTables},
    {"receivers", makeReceivers}, {"player", readPlayer}, {"reports", beginReports},
    {"life", stayAwake},
};
constexpr size_t stepsForLevels = 4;

void run(std::span<const GameMain::Step> steps) {
    for (const GameMain::Step& step : steps) step.run();
}

}  // namespace

std::span<const GameMain::Step> GameMain::steps() { return allSteps; }
void GameMain::Start() { run(allSteps); }
void GameMain::StartUp() { run(std::span(allSteps).first(stepsForLevels)); }

// The mark of a level's report that says when the player left it or came back.
void GameMain::onPause(bool paused) {
    FireBaseWarp::GameLogEvent(paused ? 13 : 14, player().openedLevel);
    GameManager* controller = GameManager::current.get();
    const platform::DateTime now = platform::Clock::shared().local();
    if (controller) controller->UserPause.type = paused ? "Out" : "In";
    if (paused) {
        pausedAt_ = now;
        sendReminders();
        RozozaDoriData::Instance().SavePropsDataLastTime();
        return;
    }
    if (controller && pausedAt_.ticks) {
        // Whole hours aren't counted.
        controller->btime += int(std::abs(now.secondsSince(pausedAt_))) % 3600;
        controller->UserLevelEnd.dtime = std::to_string(controller->btime);
    }
    engine::Configure::Instance().UpdateLife();
    engine::Configure::Instance().UpdateGoldLife();
    engine::EventSystem::Instance().PushEvent("EVENT_PROPS_LASTTIME_UPDATE");
}

void GameMain::onSceneLoaded(std::string_view scene) {
    if (scene != "Splash") beginLateServices();
}

void GameMain::onQuit() {
    sendReminders();
    RozozaDoriData::Instance().SavePropsDataLastTime();
    OpenInterstitial::report("intrsquit");
}

}  // namespace game
