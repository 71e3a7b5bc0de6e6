#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_save_data.h"
#include "game/flow/first_scene.h"
#include "game/flow/game_global_data.h"
#include "game/map/map_scene.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "platform/base/log.h"

namespace game {

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

// What the map opens by itself, one window after the other: after the start of the program, and after a won
// level. A row opens its window if it is due.
using AutoWindow = void (*)(MapScene&);
constexpr std::array<AutoWindow, 0> afterGameLaunch{};
constexpr std::array<AutoWindow, 0> afterLevelComplete{};

}  // namespace

void MapScene::BackKey() {
    PopupManager& windows = PopupManager::Instance();
    if (engine::KwGameData::isShowWaiting) return;
    if (!windows.NothingIsShowing())
        windows.RemoveTopPopup();
    else if (!engine::VavaraZodadaData::WaitLoading())
        PopupCreate::OpenPopup(Template("UI/Out/Out"));
}

void MapScene::ObjectivesButtonClick() {
    if (!findObject("ObjectivesNew(Clone)"))
        PopupCreate::OpenPopup(Template("UI/LevelMap/LevelStart/ObjectivesNew"), false, "CanvasH");
}

// The settings may name a level whose start window opens by itself, once in a run.
Sequence MapScene::OpenLevelPopup() {
    engine::EngineConfig& config = engine::Engine::Instance().engineConfig;
    const int level = config.GetInt("autoPopup");
    if (level < 1 || level > engine::KwMapData::Instance().maxLevel) co_return;
    config.Add("autoPopup", 0);
    co_await seconds(0.5);
    engine::Configure::Instance().level = engine::KwGameData::CurrentLevel = level;
    ObjectivesButtonClick();
}

void MapScene::LifeButtonClick() {
    if (!findObject("ShopLife(Clone)")) PopupCreate::OpenPopup(Template("UI/Shop/ShopLife"));
}

void MapScene::SystemButtonClick() {
    if (!findObject("System(Clone)")) PopupCreate::OpenPopup(Template("UI/LevelMap/Setting/System"));
}

Sequence MapScene::AutoOpenPopup_WaitTime() {
    constexpr double patience = 30;
    const PopupManager& windows = PopupManager::Instance();
    co_await seconds(0.1);
    for (double waited = 0; !windows.NothingIsShowing(); waited += 0.1) {
        if (waited > patience) {
            logInfo("The map waits for the window ", windows.top()->object().name());
            waited = 0;
        }
        co_await seconds(0.1);
    }
}

Sequence MapScene::openWindows(std::span<const AutoWindow> windows) {
    co_await until([this] { return !hasAutoOpenActivityDlg; });
    hasAutoOpenActivityDlg = true;
    for (const AutoWindow open : windows) {
        co_await start(AutoOpenPopup_WaitTime());
        open(*this);
    }
    hasAutoOpenActivityDlg = false;
}

Sequence MapScene::AutoOpenActivity_AfterGameLaunch() { return openWindows(afterGameLaunch); }
Sequence MapScene::AutoOpenActivity_AfterLevelComplete() { return openWindows(afterLevelComplete); }

// A level that was left in the middle, by closing the program or by a crash.
Sequence MapScene::CheckLevelSaveData() {
    engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    if (!save.HasSaveData) co_return;
    co_await start(AutoOpenPopup_WaitTime());
    const Callback playOn = [self = Ref<MapScene>(this), level = save.levelSaveData.LevelId] {
        engine::KwGameData::CurrentLevel = level;
        if (self) self->GoToPlayNew();
    };
    const Callback forget = [] { engine::LevelSaveDataHandler::Instance().DeleteSaveFile(); };
    bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_LOAD_SAVE_LEVEL_DATA", "", playOn, forget);
}

// Makes the page anew, that of the highest opened level, once the player has closed all windows.
void MapScene::RefreshLevelMap() {
    if (std::exchange(GameGlobalData::Instance().isRefresingMapScene, true)) return;
    start(RefreshLevelMapCo());
}

Sequence MapScene::RefreshLevelMapCo() {
    co_await start(AutoOpenPopup_WaitTime());
    co_await until([this] { return !uiLevelInMovingPerson; });
    engine::KwGameData::CurrentLevel = engine::VavaraZodadaData::Instance().openedLevel;
    openScene(FirstScene::mapPage());
}

}  // namespace game
