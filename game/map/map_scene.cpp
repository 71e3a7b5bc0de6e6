#include "game/map/map_scene.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/robots.h"
#include "game/daily/version_windows.h"
#include "game/events/server_event_process.h"
#include "game/home/game_global_data.h"
#include "game/home/life.h"
#include "game/home/map_pages.h"
#include "game/live/live_event.h"
#include "game/map/buildings/construction.h"
#include "game/map/level_stars_effect.h"
#include "game/map/ui_level.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"
#include "game/player/user_data_handle.h"
#include "game/ui/transition.h"
#include "platform/input/input.h"
#include "platform/scene/world.h"
#include "platform/services/cloud.h"

namespace game {

using engine::Payload;

DESCRIBE(MapScene) {
    using C = MapScene;
    c.field("levels", &C::levels).field("location", &C::location);
    c.field("land", &C::land).field("constructions", &C::constructions_);
    c.field("scrollview", &C::scrollview_);
    c.field("foundTarget", &C::foundTarget_).field("lookAhead", &C::lookAhead_);
    c.field("FrontMapBtn", &C::FrontMapBtn).field("NextMapBtn", &C::NextMapBtn);
    c.field("OpenSoonObj", &C::OpenSoonObj_).field("crownGate", &C::crownGate_).field("clouds", &C::clouds_);
    c.field("GuideHand", &C::GuideHand_);
    c.field("life", &C::life_).field("coinText", &C::coinText_);
    c.field("StarAdd", &C::StarAdd).field("starSlider", &C::starSlider_);
    c.field("starTextNew", &C::starTextNew_).field("starFullEffect", &C::starFullEffect_);
    c.field("StarBtn", &C::StarBtn_).field("StarRed", &C::StarRed_).field("StarRedText", &C::StarRedText_);
    c.field("LevelStarsEffect", &C::LevelStarsEffect).field("LevelStarsFlyToBtn", &C::LevelStarsFlyToBtn);
    c.operation("FoundTargetButtonClick", &C::FoundTargetButtonClick);
    c.operation("MapDeliveryBtn", &C::MapDeliveryBtn).operation("CrownGateClick", &C::CrownGateClick);
    c.operation("ProfileClick", &C::ProfileClick)
        .operation("HeaderClick", &C::HeaderClick)
        .operation("HandObjMapClick", &C::HandObjMapClick);
    c.operation("ShowTreasurePreview", &C::ShowTreasurePreview);
    c.operation("StarAwardButtonClick", &C::StarAwardButtonClick);
    c.operation("LifeButtonClick", &C::LifeButtonClick).operation("SystemButtonClick", &C::SystemButtonClick);
}

const engine::EventTable<MapScene> MapScene::events = {
    {"EVENT_SHOW_GOLD_FLY_EFFECT", &MapScene::showGoldFlight},
    {"EVENT_SHOW_LIFE_FLY_EFFECT", &MapScene::showLifeFlight},
    {"EVENT_UPDATE_LIFE_UI", [](MapScene& map, const Payload&) { map.life_->SetDispalyLife(); }},
    {"EVENT_UPDATE_LIFEANDCOIN",
     [](MapScene& map, const Payload&) {
         map.life_->SetDispalyLife();
         map.UpdateCoinAmountLabel(0, 1 / 6.0f);
     }},
    {"EVENT_CHECK_UPDATE",
     [](MapScene& map, const Payload&) {
         if (!map.uiLevelInMovingPerson) map.start(map.AutoOpenActivity_AfterOpening());
     }},
    {"EVENT_UPDATE_ACTIVITY_ICON",
     [](MapScene& map, const Payload&) {
         if (map.levels) map.UpdateNextBtn();  // what comes after the last level may have opened
     }},
    {"EVENT_REFRESH_LEVEL_MAP", [](MapScene& map, const Payload&) { map.RefreshLevelMap(); }},
};

void MapScene::onCreate() {
    if (instance && !instance->isDestroying()) {
        destroy(&object());
        return;
    }
    instance = this;
    current = this;
    MiniGamesConfig::IsGamesLevel = engine::AutoTestRobot::isMiniGame = false;
    GameGlobalData::Instance().isRefresingMapScene = false;
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    player.CurrentSence = "MapScene";
    // The last page may have been left on the way.
    player.GoldAddWait = player.IsOpenAuto = player.IsShowMapMoving = false;
    if (player.ChooseMap < 1 || player.ChooseMap > MapPages::count()) player.ChooseMap = 1;
    page_ = player.ChooseMap;
    events.registerFor(*this);
    windowEvents.registerFor(*this);

    // New players came from level to level without the map: the marker starts at the last one.
    Vec3& old = engine::Configure::Instance().OldPos;
    if (levels && old.xy() == Vec2{-1, -1} && player.openedLevel <= 4)
        old = levels->child(player.openedLevel - 1)->localPosition();
}

void MapScene::onStart() {
    shownCoins_ = LiveEvent::displayedCoins();
    coinText_->setText(std::to_string(shownCoins_));
    updateStarAward();
    if (levels) showRoad();
    VersionUpdateGift::noteVersion();
    start(lookForNewVersion());
    resetShop();
    start(FbFirstLoadingWait());
    start(OpenLevelPopup());
    start(CheckLevelSaveData());
    engine::EventSystem::Instance().PushEvent("EVENT_SET_MAX_LIFEADD");  // a season may be over
    UserDataHandle::SendUserActDataList();
    ServerEventProcess::RequestServerActivityData();
}

void MapScene::onUpdate() {
    if (levels) showArrow();
    if (Input::shared().backWentDown()) BackKey();
}

void MapScene::onDestroy() {
    if (instance != this) return;
    events.unregisterFor(*this);
    windowEvents.unregisterFor(*this);
}

void MapScene::GoToPlayNew() { openScene("PlayNew"); }

void MapScene::openScene(const std::string& name) { Transition::LoadLevel(name); }

// It brings new levels to those who have won all.
Sequence MapScene::lookForNewVersion() {
    constexpr double often = 300;
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    while (player.completedLevel >= engine::KwMapData::Instance().maxLevel &&
           player.showUpgradeTipsToday == 0) {
        co_await seconds(often);
        Cloud::shared().fetchValues([] { engine::EventSystem::Instance().PushEvent("EVENT_CHECK_UPDATE"); });
    }
}

// The hand shows players of the first levels what to do when they do nothing.
Sequence MapScene::showGuideHand() {
    const engine::EngineConfig& config = engine::Engine::Instance().engineConfig;
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    player.OpenedLevelWin = false;
    co_await seconds(config.Get("AutoOpenLevelTime"));
    const UILevel* button = currentButton();
    if (player.OpenedLevelWin || !button || player.openedLevel > config.GetInt("AutoOpenLevel")) co_return;
    GuideHand_->setParent(&button->object(), Keep::localPlacement);
    GuideHand_->setLocalPosition({96, -60, 0});
    GuideHand_->setActive(true);
}

void MapScene::ShowGuideHandStop() {
    guideHand_.stop();
    GuideHand_->setActive(false);
    engine::VavaraZodadaData::Instance().OpenedLevelWin = true;
}

void MapScene::ShowGuideHandFun() {
    guideHand_.stop();
    guideHand_ = start(showGuideHand());
}

}  // namespace game
