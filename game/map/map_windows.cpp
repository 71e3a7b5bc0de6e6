#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_save_data.h"
#include "game/boosters/objectives_new_control.h"
#include "game/config/config_manager.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/gold_level/gold_level_tip.h"
#include "game/events/hard_road/hard_levels.h"
#include "game/home/first_scene.h"
#include "game/home/game_global_data.h"
#include "game/home/gift_control.h"
#include "game/hud/mini_games.h"
#include "game/live/event_button.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/online/fire_base_ab_version.h"
#include "game/ui/opened_for.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "platform/base/log.h"
#include "platform/scene/templates.h"
#include "platform/scene/world.h"

namespace game {

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

void openRanking(MapScene&, const engine::Payload& which) {
    if (Object* window = PopupCreate::OpenOnce("keys/windows/crownRankingDlg", "CanvasH"))
        window->get<OpenedFor>()->openedFor(which);
}

}  // namespace

// Windows that others ask for.
const engine::EventTable<MapScene> MapScene::windowEvents = {
    {"EVENT_SHOPLIFE_UISHOW", [](MapScene& map, const engine::Payload&) { map.LifeButtonClick(); }},
    {"EVENT_OPEN_GOLDLIFESHOP",
     [](MapScene&, const engine::Payload&) { PopupCreate::OpenOnce("UI/Shop/ShopGoldLife", "CanvasH"); }},
    {"EVENT_OPEN_CROWNRANKING", openRanking},
    {"EVENT_OPEN_TOWERDLG",
     [](MapScene&, const engine::Payload&) { EventButton::open(engine::GameEnum::switchType::tower); }},
    {"EVENT_OPEN_SEASONDLG",
     [](MapScene&, const engine::Payload&) { PopupCreate::OpenOnce("UI/Events/SeasonPopup", "CanvasH"); }},
    {"EVENT_GOLDLEVEL_TIP",
     [](MapScene&, const engine::Payload& p) { GoldLevelTip::OpenGoldLevelTip(p[0].asInt()); }},
    {"EVENT_MINIGAMES_TIP",
     [](MapScene&, const engine::Payload& p) { MiniGamesTip::OpenMiniGamesTip(p[0].asInt()); }},
    {"EVENT_GOT_GDPR",
     [](MapScene&, const engine::Payload&) {
         PopupCreate::OpenOnce("keys/windows/resetGDPRDlg", "CanvasH2");
     }},
};

void MapScene::BackKey() {
    PopupManager& windows = PopupManager::Instance();
    if (engine::KwGameData::isShowWaiting) return;
    if (!windows.NothingIsShowing())
        windows.RemoveTopPopup();
    else if (!engine::VavaraZodadaData::WaitLoading())
        PopupCreate::OpenPopup(Template("UI/Out/Out"));
}

void MapScene::ObjectivesButtonClick(engine::GameEnum::levelCategory kind) {
    Object* window = PopupCreate::OpenOnce("UI/LevelMap/LevelStart/ObjectivesNew", "CanvasH");
    if (auto* control = window ? window->get<ObjectivesNewControl>() : nullptr)
        control->SetLevelCategory(kind);
}

void MapScene::showGuideForLevelInfoUI() {
    constexpr int firstBoosters = 7;
    if (engine::KwGameData::CurrentLevel != firstBoosters) return;
    clone(Template("UI/Guide/GuideManager"), findObject("CanvasH"));
}

void MapScene::HeaderClick() {
    if (uiLevelInMovingPerson) return;
    if (!levels) return CrownLevels::play();
    if (UILevel* button = currentButton()) return button->open();
    playOpenedLevel();
}

void MapScene::ProfileClick() {
    if (!uiLevelInMovingPerson) PopupCreate::OpenOnce("keys/windows/playerSettingDlg", "CanvasH");
}

// Its button is on another page.
void MapScene::playOpenedLevel() {
    engine::Configure& configure = engine::Configure::Instance();
    if (!configure.canPlay()) return LifeButtonClick();
    configure.level = engine::KwGameData::CurrentLevel = engine::VavaraZodadaData::Instance().openedLevel;
    ObjectivesButtonClick();
}

// The hand lies over the button that it points at.
void MapScene::HandObjMapClick() {
    if (UILevel* button = currentButton())
        button->LevelClick();
    else
        playOpenedLevel();
}

void MapScene::PlayNewLevel() {
    const bool finished =
        engine::VavaraZodadaData::Instance().completedLevel >= engine::KwMapData::Instance().maxLevel;
    if (finished && CrownLevels::isOpen())
        CrownLevels::open();
    else
        HandObjMapClick();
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

void MapScene::LifeButtonClick() { PopupCreate::OpenOnce("UI/Shop/ShopLife"); }
void MapScene::SystemButtonClick() { PopupCreate::OpenOnce("UI/LevelMap/Setting/System"); }

void MapScene::StarAwardButtonClick() {
    const int chest = engine::VavaraZodadaData::Instance().startAwardId;
    if (PopupManager::Instance().NothingIsShowing() &&
        ConfigManager::Instance().starAwardConfMan.GetInfo(chest))
        PopupCreate::OpenOnce(starChests);
}

// A level that was left in the middle, by closing the program or by a crash.
Sequence MapScene::CheckLevelSaveData() {
    engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    if (!save.HasSaveData) co_return;
    ++openedByItself;
    co_await start(AutoOpenPopup_WaitTime());
    const Callback playOn = [self = Ref<MapScene>(this), level = save.levelSaveData.LevelId] {
        engine::KwGameData::CurrentLevel = level;
        HardLevels::choose(level);
        if (self) self->GoToPlayNew();
    };
    // Then the day greets as it does without the question.
    const Callback forget = [self = Ref<MapScene>(this)] {
        engine::LevelSaveDataHandler::Instance().DeleteSaveFile();
        if (!self) return;
        --self->openedByItself;
        self->start(self->AutoOpenActivity_AfterGameLaunch());
    };
    bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_LOAD_SAVE_LEVEL_DATA", "IDS_UI_PLAY_ON",
                    playOn, forget);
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
