// The boosters of a running level, from the tap on their button to the board that rests again.
#include <gmock/gmock.h>

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "engine/level/board_text.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/hud/booster_bar.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"

using namespace engine;
using namespace game;
using GameEnum::propsType;

class Boosters : public StartedGame {
  protected:
    void SetUp() override {
        player().openedLevel = 20;
        for (propsType type : {propsType::hitOne, propsType::hitCross, propsType::glove, propsType::reset})
            data().SetPropsCount(type, 2);
        open(9101);
        settle();
        EventSystem::Instance().RegisterEventHandle("EVENT_ON_JEWEL_DESTROY", {*this, &Boosters::note});
    }
    void note(const Payload& p) {
        if (const auto* piece = p[0].as<Kw_Jewel>()) gone.emplace_back(piece->object().position());
    }
    void settle() {
        for (int frame = 0; frame < 3600; ++frame) {
            GameManager* controller = GameManager::current.get();
            if (controller->isPlayersTurn()) return;
            runFrames();
        }
        FAIL() << "no rest";
    }
    void tap(KwVector2Int cell) {
        const Vec2 place =
            PlayNewSceneObjs::instance()->GameCamera->worldToScreen({float(cell.x), float(cell.y)});
        GameManager::current->OnSwipe({Actions::Touch, place});
        GameManager::current->OnSwipe({Actions::Tap, place});
    }
    static int count(propsType type) { return data().GetProp(type)->count(); }

    std::vector<Vec3> gone;
};

TEST_F(Boosters, StrikeWhereThePlayerAims) {
    const struct {
        std::string_view name;
        propsType type;
        int cells;
        bool (*reaches)(Vec3 place);
    } cases[] = {
        {"Lightening", propsType::hitOne, 1, [](Vec3 p) { return p.x == 3 && p.y == 4; }},
        {"HVHit", propsType::hitCross, 9, [](Vec3 p) { return p.y == 4; }},
        {"Glove", propsType::glove, 9, [](Vec3 p) { return p.x == 3; }},
    };
    for (const auto& row : cases) {
        BoosterBar::current->ActivateBooster(row.name);
        EXPECT_EQ(BoosterBar::current->ActiveBooster(), row.name);
        gone.clear();
        tap({3, 4});
        EXPECT_EQ(BoosterBar::current->ActiveBooster(), "");
        for (int frame = 0; frame < 120 && int(gone.size()) < row.cells; ++frame) runFrames();
        EXPECT_EQ(std::count_if(gone.begin(), gone.end(), row.reaches), row.cells) << row.name;
        EXPECT_EQ(count(row.type), 1) << row.name;
        runSeconds(1);
        settle();
    }
}

TEST_F(Boosters, OfTestersLayLilyPadsAndTnt) {
    const auto given = [this](std::string_view booster) {
        KwMapData::Instance().activeBooster = booster;
        tap({3, 4});
        settle();
        return GameManager::current->level->GetJewel(3, 4, true);
    };
    const Kw_Jewel* tnt = given("FlyTNTBooster");
    ASSERT_TRUE(tnt);
    EXPECT_EQ(tnt->powerUpType(), GameEnum::powerUpType::FLYTNT);
    open(9101);
    settle();
    const Kw_Jewel* pad = given("LilipadBooster");
    ASSERT_TRUE(pad);
    EXPECT_TRUE(pad->IsLilipad);
}

TEST_F(Boosters, StrikeTheGroundBelowThePieceAsWell) {
    open(9180);  // ice of three layers
    settle();
    BoosterBar::current->ActivateBooster("Lightening");
    tap({6, 3});
    runSeconds(1.2f);
    EXPECT_EQ(KwMapData::Instance().GetUnderGroundAtLocation(6, 3)->HitLives, 1);
}

TEST_F(Boosters, StrikeObstaclesOnlyWhereATutorialSays) {
    constexpr int crate = 144;
    struct Taught {
        std::string_view booster;
        KwVector2Int cell;
        bool used;
    };
    const Taught rows[] = {{"HVHit", {2, 4}, true},      {"HVHit", {4, 5}, false},
                           {"Lightening", {4, 5}, true}, {"Lightening", {4, 4}, false},
                           {"Glove", {1, 6}, true},      {"Glove", {2, 6}, false}};
    struct Guide {
        int told = 0;
        void next(const Payload&) { ++told; }
    } guide;
    const EventHandler next(guide, &Guide::next);
    EventSystem::Instance().RegisterEventHandle("EVENT_HINTMAN_SHOWNEXTOK", next);
    for (const Taught& row : rows) {
        const int before = guide.told;
        GameManager::current->getLevel()->SetBlockLocation(
            LevelCell::CreateItem(crate, row.cell.x, row.cell.y, false)->block.get(), row.cell.x, row.cell.y);
        KwMapData::Instance().setGameMode(GameEnum::GameModes::Hint);
        KwMapData::Instance().activeBooster = row.booster;
        EventSystem::Instance().PushSynchronizationEvent(
            "EVENT_BOOSTER_ON_BLOCK", Vec3{float(row.cell.x) + 0.3f, float(row.cell.y) - 0.3f}, Actions::Tap);
        EXPECT_EQ(guide.told - before, row.used) << row.booster << row.cell.x << row.cell.y;
        KwMapData::Instance().setGameMode(GameEnum::GameModes::Play);
        runSeconds(2);
    }
    EventSystem::Instance().UnRegistEventHandle("EVENT_HINTMAN_SHOWNEXTOK", next);
}

TEST_F(Boosters, WaitForASweepToEnd) {
    BoosterBar::current->ActivateBooster("Glove");
    tap({3, 4});
    BoosterBar::current->ActivateBooster("HVHit");
    tap({5, 2});
    EXPECT_EQ(count(propsType::hitCross), 2);
    runSeconds(2);
    settle();
    tap({5, 2});
    EXPECT_EQ(count(propsType::hitCross), 1);
}

TEST_F(Boosters, ShuffleAtOnce) {
    const std::string before = boardText(*GameManager::current->getLevel());
    BoosterBar::current->ActivateBooster("Storm");
    BoosterBar::current->ActivateBooster("Storm");
    runSeconds(2);
    settle();
    EXPECT_NE(boardText(*GameManager::current->getLevel()), before);
    EXPECT_EQ(count(propsType::reset), 1) << "the second tap came too early";
}

TEST_F(Boosters, AShuffleWaitsForTheMoveThatThePlayerMakesMeanwhile) {
    GameManager& controller = *GameManager::current;
    BoosterBar::current->ActivateBooster("Storm");
    runSeconds(1);
    const Match move = controller.level->GetHintList().at(0);
    controller.SwipeJewels(*move.jewels[0], *move.jewels[1], false);
    runSeconds(0.5);
    EXPECT_EQ(count(propsType::reset), 2);
    settle();
    runFrames(2);
    EXPECT_EQ(count(propsType::reset), 1);
    settle();
}

TEST_F(Boosters, AShuffleWaitsForAPausedLevel) {
    const std::string before = boardText(*GameManager::current->getLevel());
    BoosterBar::current->ActivateBooster("Storm");
    runSeconds(1);
    {
        const PauseHold window;
        runSeconds(2);
    }
    EXPECT_EQ(count(propsType::reset), 2);
    runSeconds(2);
    settle();
    EXPECT_EQ(count(propsType::reset), 1);
    EXPECT_NE(boardText(*GameManager::current->getLevel()), before);
}

TEST_F(Boosters, ComeBackWhenTheGameIsKilledBeforeTheLevelIsSaved) {
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    save.IsEnable = true;
    for (const int left : {2, 1}) {
        save.TakeLevelSnapshot(*GameManager::current);
        BoosterBar::current->ActivateBooster("Lightening");
        tap({3, 4});
        EXPECT_EQ(count(propsType::hitOne), 1);
        if (left == 1) {
            runSeconds(2);
            settle();
            save.Save();
        }
        save.Init(false, false);  // as the next start does
        EXPECT_EQ(count(propsType::hitOne), left);
    }
}

TEST_F(Boosters, StayUsedWhenTheyWereUsedAfterTheLevel) {
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    save.IsEnable = true;
    data().SetPropsCount(propsType::jumpLevel, 1);
    GameManager::current->OnMissionFailed(false);
    save.DeleteSaveFile();
    data().ChangePropsCount(propsType::jumpLevel, -1, 0);
    save.Init(false, false);
    EXPECT_EQ(count(propsType::jumpLevel), 0);
}

TEST_F(Boosters, ArePutBackByATapBesideTheBoard) {
    const auto* camera = PlayNewSceneObjs::instance()->GameCamera.get();
    BoosterBar::current->ActivateBooster("HVHit");
    BoosterBar::current->MaskBeClick(camera->worldToScreen({4, 4}));
    EXPECT_EQ(BoosterBar::current->ActiveBooster(), "HVHit");
    BoosterBar::current->MaskBeClick(camera->worldToScreen({4, -2}));
    EXPECT_EQ(BoosterBar::current->ActiveBooster(), "");
    EXPECT_EQ(count(propsType::hitCross), 2);
}

TEST_F(Boosters, ComeForAVideoOnceADay) {
    Engine::Instance().engineConfig.Add("LevelPlayVideoAdForItem", 1.0f);
    platform::Settings::shared().setInt("ABTests6_videoad_for_item", 1);
    data().SetPropsCount(propsType::glove, 0);
    Ads ads;
    PropsIcon& button = *BoosterBar::current->GetBoosterDigitsButton(propsType::glove);
    const auto end = [](EventId event) {
        EventSystem::Instance().PushSynchronizationEvent(event, player().VideoRequestType);
    };
    button.Refresh_States();
    EXPECT_TRUE(button.object().child("Video")->active());
    button.OnButtonClick2();
    EXPECT_EQ(GameManager::current->GameMode(), GameEnum::GameModes::Paused);
    end("EVENT_AWARD_ADVIDEO_CLOSE");  // before its end: nothing is won
    EXPECT_EQ(GameManager::current->GameMode(), GameEnum::GameModes::Play);
    EXPECT_EQ(count(propsType::glove), 0);

    button.OnButtonClick2();
    end("EVENT_AWARD_ADVIDEO_COMPLETE");
    end("EVENT_AWARD_ADVIDEO_CLOSE");
    EXPECT_EQ(count(propsType::glove), 1);
    runSeconds(3);
    EXPECT_FALSE(platform::findObject("propsAwardEffect(Clone)")) << "it has arrived";
    data().SetPropsCount(propsType::glove, 0);
    EXPECT_FALSE(button.PlayVideoAd());
    EXPECT_EQ(ads.videosShown, 2);
}
