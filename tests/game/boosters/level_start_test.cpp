// The window before a level, opened on the map as a player does it.
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/boosters/objectives_new_control.h"
#include "game/config/config_manager.h"
#include "game/events/winning_streak_data.h"
#include "game/online/kw_client.h"
#include "game/online/kw_server_game_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "tables/Switch_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::levelCategory;
using engine::GameEnum::propsType;
using engine::GameEnum::switchType;

class LevelStart : public StartedGame {
  protected:
    LevelStart() {
        player().openedLevel = 12;
        player().firstLoading = 1;
        loadScene("LevelMap 1");
        runFrames(2);
    }
    ObjectivesNewControl& openWindow(int level) {
        engine::KwGameData::CurrentLevel = level;
        Object* window = PopupCreate::OpenPopup(Template("UI/LevelMap/LevelStart/ObjectivesNew"));
        runFrames();
        return *window->get<ObjectivesNewControl>();
    }
    PropsIcon& icon(std::string_view name) { return *findObject(name)->get<PropsIcon>(); }
    std::string sceneAfter(double time) {
        runSeconds(time);
        return currentScene();
    }
};

TEST_F(LevelStart, ShowsTheLevel) {
    player().SaveLevelStatistics(3, 5000, 2, true);
    const LevelStartView old = LevelStartView::of(3, levelCategory::normal);
    EXPECT_EQ(old.stars, 2);
    EXPECT_FALSE(old.targets.empty());
    EXPECT_FALSE(old.showGuideHand);

    player().openedLevel = 4;
    EXPECT_TRUE(LevelStartView::of(4, levelCategory::normal).showGuideHand);
    player().openedLevel = 6;
    EXPECT_FALSE(LevelStartView::of(6, levelCategory::normal).showGuideHand);
    EXPECT_TRUE(LevelStartView::of(999999, levelCategory::normal).targets.empty());
}

TEST_F(LevelStart, ShowsOneOfStreakAndRank) {
    engine::EngineConfig& config = engine::Engine::Instance().engineConfig;
    config.Add("WinningStreakOpenLevel", 1.0f);
    config.Add("RankingOpenLevel", 12.0f);
    int& rank = Kw_ServerGameData::Instance().starRank;
    const auto rankIn = [&](int level) { return LevelStartView::of(level, levelCategory::normal).rank; };
    rank = 1000;
    EXPECT_EQ(rankIn(12), 0) << "without a server";
    Kw_Client::developerUrl = "https://server.test";
    EXPECT_EQ(rankIn(12), 1000);
    rank = 1001;
    EXPECT_EQ(rankIn(12), 0);
    rank = 1000;

    Settings::shared().setInt("ABTests6_win_streak", 1);
    WinningStreakData::Instance().curWinningStreak = 5;
    EXPECT_EQ(LevelStartView::of(12, levelCategory::normal).winStreak, 3);
    EXPECT_EQ(rankIn(12), 0);
    EXPECT_EQ(LevelStartView::of(4, levelCategory::normal).winStreak, 0) << "an old level";
    EXPECT_EQ(rankIn(4), 1000);
    rank = 0;
    Kw_Client::developerUrl.clear();
}

TEST_F(LevelStart, ShowsWhatNewLevelsDrop) {
    SwitchConfMan& switches = ConfigManager::Instance().switchConfMan;
    const SwitchConfMan before = switches;
    MadeTable<SwitchListFlatBuf> table;
    for (const auto event :
         {switchType::season, switchType::snailRacing, switchType::makePowerUpJewelMission})
        table.row([&](auto& row) {
            row.add_ActivityID(uint32_t(event));
            row.add_Switch(uint16_t(1));
        });
    switches.Load(table.file());
    const auto dropsOf = [](int level, levelCategory category) {
        SetCollectMissionData(level, category);
        std::vector<switchType> drops;
        for (const DropIconInfo& drop : LevelStartView::of(level, category).drops)
            drops.push_back(drop.switchType);
        return drops;
    };
    EXPECT_EQ(dropsOf(12, levelCategory::normal), (std::vector{switchType::makePowerUpJewelMission,
                                                               switchType::season, switchType::snailRacing}));
    EXPECT_EQ(dropsOf(4, levelCategory::normal), std::vector<switchType>());
    EXPECT_EQ(dropsOf(4, levelCategory::tower),
              (std::vector{switchType::makePowerUpJewelMission, switchType::season}));
    switches = before;
}

TEST_F(LevelStart, BeginsWithABoosterForAVideo) {
    engine::EngineConfig& config = engine::Engine::Instance().engineConfig;
    for (const auto key : {"level_ads_level", "AdmobInitLevel", "AdOpenLevel"}) config.Add(key, 1.0f);
    Ads ads;
    openWindow(12).PlayGameClickByAd();
    EXPECT_EQ(ads.videosShown, 1);
    EXPECT_FALSE(player().beginAdItem) << "not yet";
    engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_AWARD_ADVIDEO_COMPLETE",
                                                             player().VideoRequestType);
    runSeconds(0.5);
    PopupManager::Instance().RemoveTopPopup();  // too late
    EXPECT_EQ(sceneAfter(4), "PlayNew");
    EXPECT_TRUE(player().beginAdItem);
    EXPECT_EQ(data().UseLevelVideoTimes, 1);
}

TEST_F(LevelStart, StaysOpenWhenLivesEndDuringTheVideo) {
    Ads ads;
    openWindow(12);
    player().VideoRequestType = "OpeningAds";
    engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_AWARD_ADVIDEO_COMPLETE",
                                                             player().VideoRequestType);
    engine::Configure::Instance().changeLife(-5);
    runSeconds(2.5);
    PopupManager::Instance().RemoveTopPopup();
    runSeconds(0.5);
    ASSERT_EQ(PopupManager::Instance().top()->object().name(), "ObjectivesNew(Clone)");
    EXPECT_FALSE(findObject("Award")) << "it covers all buttons";
    PopupManager::Instance().RemoveTopPopup();
    runSeconds(0.5);
    EXPECT_TRUE(PopupManager::Instance().NothingIsShowing());
}

TEST_F(LevelStart, TakesTheChosenBoostersAlong) {
    data().SetPropsCount(propsType::linePre, 2);
    data().SetPropsCount(propsType::windMillPre, 1);
    ObjectivesNewControl& window = openWindow(12);
    icon("Line").OnButtonClick();
    icon("Missile").OnButtonClick();  // has none
    icon("Windmill").OnButtonClick();
    icon("Windmill").OnButtonClick();  // better not
    player().HardLevelId = 12;
    window.PlayGameClick();
    window.PlayGameClick();
    PopupManager::Instance().RemoveTopPopup();
    EXPECT_EQ(player().HardLevelId, 12) << "the window still closed";
    const engine::KwMapData& map = engine::KwMapData::Instance();
    EXPECT_EQ(map.beginChooseOne, 1);
    EXPECT_EQ(map.beginChooseTwo, 0);
    EXPECT_EQ(map.beginChooseThree, 0);
    EXPECT_EQ(sceneAfter(2), "PlayNew");
}

TEST_F(LevelStart, ChoosesBoostersWhileTheyAreFree) {
    data().SetPropsTime(propsType::linePre, 2);
    openWindow(7);
    EXPECT_FALSE(icon("Line").beSelected()) << "the player learns to choose it";
    destroyNow(findObject("ObjectivesNew(Clone)"));
    openWindow(12);
    EXPECT_TRUE(icon("Line").beSelected());
    runSeconds(3);
    EXPECT_FALSE(icon("Line").beSelected()) << "there is none";
}

TEST_F(LevelStart, NeedsALife) {
    engine::Configure::Instance().changeLife(-5);
    openWindow(12).PlayGameClick();
    EXPECT_TRUE(findObject("ShopLife2(Clone)"));
    EXPECT_EQ(sceneAfter(2), "LevelMap 1");
}

TEST_F(LevelStart, LeadsFromALevelBackToTheMap) {
    open(12);
    openWindow(12);
    runSeconds(0.5);
    PopupManager::Instance().RemoveTopPopup();
    EXPECT_EQ(sceneAfter(2), "LevelMap 1");
}
