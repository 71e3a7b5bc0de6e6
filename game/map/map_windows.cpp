#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_save_data.h"
#include "game/ads/my_ad_rotator.h"
#include "game/boosters/objectives_new_control.h"
#include "game/config/config_manager.h"
#include "game/events/activity_data.h"
#include "game/flow/first_scene.h"
#include "game/flow/game_global_data.h"
#include "game/flow/rozoza_dori_data.h"
#include "game/map/gift_control.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/online/fire_base_ab_version.h"
#include "game/shop/coin_shop.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "platform/base/log.h"
#include "platform/scene/templates.h"

namespace game {

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

// A window of which there is one at a time. None when it is open, or in a build that lacks it.
Object* openOnce(std::string_view path, std::string_view canvas = "Canvas") {
    const Template window = PopupCreate::IfMade(path);
    const Object* original = window ? Templates::shared().find(window) : nullptr;
    if (!original || findObject(concat(original->name(), "(Clone)"))) return nullptr;
    return PopupCreate::OpenPopup(window, false, canvas);
}

bool asksForRating() {
    const bool asked = Settings::shared().getInt("is_pingfen_ok") != 0;
    return !asked && FireBaseABVersion::GetABValue(FireBaseABVersion::SHOW_PINGJIA) == 1 &&
           engine::Engine::Instance().engineConfig.GetInt("AppraiseOpenLevel") ==
               engine::VavaraZodadaData::Instance().openedLevel;
}

bool seasonBegins() {
    using engine::GameEnum::switchType;
    return ActivityData::Instance().switchRuntimeMan.GetOpenLevel(switchType::season) ==
           engine::VavaraZodadaData::Instance().openedLevel;
}

// The start of the program has noticed that the player was away for long (game/flow/level_btn.cpp).
bool wasAway() {
    return Settings::shared().getInt("OldPlayerReturn") == 1 &&
           !ConfigManager::Instance().OldPlayerReturnsConfMan.oldPlayerReturnsConfList.empty();
}

void welcomeBack() {
    Settings::shared().setInt("OldPlayerReturn", 0);
    GiftControl::Give(
        {.goods = ConfigManager::Instance().OldPlayerReturnsConfMan.oldPlayerReturnsConfList[0].rewardList,
         .source = engine::GameEnum::OutputType::giftPack});
}

}  // namespace

// What the map opens by itself, one window after the other: after the start of the program, and after a won
// level.
struct MapScene::AutoWindow {
    bool (*due)();
    void (*open)();
};
const MapScene::AutoWindow MapScene::afterGameLaunch_[] = {{wasAway, welcomeBack}, {}};
const MapScene::AutoWindow MapScene::afterLevelComplete_[] = {
    {seasonBegins, [] { bus().PushSynchronizationEvent("EVENT_OPEN_SEASONDLG"); }},
    {asksForRating, [] { openOnce("UI/LevelMap/Rating/RatingStars"); }},
    {},
};

// Windows that others ask for, whether this build has them or not.
const engine::EventTable<MapScene> MapScene::windowEvents = {
    {"EVENT_SHOPLIFE_UISHOW", [](MapScene& map, const engine::Payload&) { map.LifeButtonClick(); }},
    {"EVENT_SHOW_BANNER", [](MapScene& map, const engine::Payload&) { map.ShowBanner(); }},
    {"EvENT_OPEN_GOLD_SHOP",
     [](MapScene&, const engine::Payload&) {
         if (PopupManager::Instance().NothingIsShowing()) CoinShop::open("Canvas");
     }},
    {"EVENT_OPEN_GOLDLIFESHOP",
     [](MapScene&, const engine::Payload&) { openOnce("UI/Shop/ShopGoldLife", "CanvasH"); }},
    {"EVENT_OPEN_TOWERDLG",
     [](MapScene&, const engine::Payload&) { openOnce("UI/Events/Tower", "CanvasH"); }},
    {"EVENT_OPEN_SEASONDLG",
     [](MapScene&, const engine::Payload&) { openOnce("UI/Events/SeasonPopup", "CanvasH"); }},
    {"EVENT_GOT_GDPR",
     [](MapScene&, const engine::Payload&) { openOnce("keys/windows/resetGDPRDlg", "CanvasH2"); }},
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
    Object* window = openOnce("UI/LevelMap/LevelStart/ObjectivesNew", "CanvasH");
    if (auto* control = window ? window->get<ObjectivesNewControl>() : nullptr)
        control->SetLevelCategory(kind);
}

void MapScene::showGuideForLevelInfoUI() {
    constexpr int firstBoosters = 7;
    if (engine::KwGameData::CurrentLevel != firstBoosters) return;
    if (const Template guide = PopupCreate::IfMade("UI/Guide/GuideManager"))
        clone(guide, findObject("CanvasH"));
}

void MapScene::HeaderClick() {
    if (uiLevelInMovingPerson) return;
    if (UILevel* button = currentButton()) return button->open();
    engine::KwGameData::CurrentLevel = engine::VavaraZodadaData::Instance().openedLevel;
    ObjectivesButtonClick();
}

// The hand lies over the button that it points at.
void MapScene::HandObjMapClick() {
    if (UILevel* button = currentButton()) button->LevelClick();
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

void MapScene::LifeButtonClick() { openOnce("UI/Shop/ShopLife"); }
void MapScene::SystemButtonClick() { openOnce("UI/LevelMap/Setting/System"); }

void MapScene::StarAwardButtonClick() {
    const int chest = engine::VavaraZodadaData::Instance().startAwardId;
    if (PopupManager::Instance().NothingIsShowing() &&
        ConfigManager::Instance().starAwardConfMan.GetInfo(chest))
        openOnce(starChests);
}

void MapScene::ShowBanner() {
    if (MyAdRotator::current && !RozozaDoriData::Instance().AdMobIsHide() && !findObject("Tower(Clone)"))
        MyAdRotator::current->ShowBanner();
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

Sequence MapScene::openWindows(const AutoWindow* window) {
    const engine::Configure& configure = engine::Configure::Instance();
    if (configure.AutoRunLevel || configure.AutoRunLevelTestPass) co_return;  // nobody would close them
    co_await until([this] { return !hasAutoOpenActivityDlg; });
    hasAutoOpenActivityDlg = true;
    for (; window->due; ++window) {
        if (!window->due()) continue;
        co_await start(AutoOpenPopup_WaitTime());
        window->open();
    }
    hasAutoOpenActivityDlg = false;
}

Sequence MapScene::AutoOpenActivity_AfterGameLaunch() { return openWindows(afterGameLaunch_); }
Sequence MapScene::AutoOpenActivity_AfterLevelComplete() { return openWindows(afterLevelComplete_); }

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
