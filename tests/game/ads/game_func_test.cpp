#include "game/ads/game_func.h"

#include "engine/core/engine_config.h"
#include "game/home/game_event_process.h"
#include "game/online/fire_base_ab_version.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"

using namespace game;
using Type = GameFunc::interstitialsType;
using AB = FireBaseABVersion;

class AdAfterLevel : public StartedGame {
  protected:
    AdAfterLevel() {
        engine::EngineConfig& config = engine::Engine::Instance().engineConfig;
        config.Add("AdOpenLevel", 5.0f);
        config.Add("InterstitialVideoOpenLevel", 5.0f);
        player().openedLevel = 6;
        GameFunc::ResetADScore();
    }

    static void setAB(std::string_view key, int value) {
        platform::Settings::shared().setInt("ABTest" + std::string(key), value);
    }
    Ads ads;
};

TEST_F(AdAfterLevel, FollowsThePolicyOfTheTest) {
    const struct {
        int show, format, rate, payer, payments;
        Type afterWin, afterNextWin;
    } cases[] = {
        {0, 1, 0, 3, 0, Type::normal, Type::normal},  // always
        {0, 0, 0, 3, 0, Type::video, Type::video},    // the one that pays better
        {0, 2, 0, 3, 0, Type::none, Type::none},      // videos, by chance
        {0, 2, 100, 3, 0, Type::video, Type::video},  //
        {1, 1, 0, 3, 0, Type::none, Type::normal},    // every second win
        {2, 1, 0, 3, 0, Type::none, Type::normal},    // no season is open
        {3, 1, 100, 3, 0, Type::none, Type::none},    // only videos
        {3, 2, 100, 3, 0, Type::video, Type::video},  //
        {0, 1, 0, 3, 1, Type::none, Type::none},      // payers see none
        {0, 1, 0, 2, 1, Type::none, Type::none},      // a payment also takes normal ones away
        {3, 0, 0, 1, 1, Type::video, Type::video},    // but not a video for a reward
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        GameFunc::ResetADScore();
        setAB(AB::SHOW_INTERSTITIAL_AD, row.show);
        setAB(AB::SHOW_INTERSTITIAL_AD_TYPE, row.format);
        setAB(AB::SHOW_INTERSTITIAL_AD_VIDEO_RATE, row.rate);
        setAB(AB::SHOW_INTERSTITIAL_AD_PAY_USER, row.payer);
        platform::Settings::shared().setInt("s6_pay_times", row.payments);
        ads.video = row.format != 1;
        EXPECT_EQ(GameFunc::CheckInterstitialsWhenSuc(), row.afterWin);
        EXPECT_EQ(GameFunc::CheckInterstitialsWhenSuc(), row.afterNextWin);
    }
}

TEST_F(AdAfterLevel, NeedsALevelAndSomebodyWhoHasOne) {
    setAB(AB::SHOW_INTERSTITIAL_AD, 0);
    setAB(AB::SHOW_INTERSTITIAL_AD_TYPE, 1);
    player().openedLevel = 5;
    EXPECT_EQ(GameFunc::CheckInterstitialsWhenSuc(), Type::none);
    player().openedLevel = 6;
    EXPECT_EQ(GameFunc::CheckInterstitialsWhenSuc(), Type::normal);
    MyAdRotator::current = nullptr;
    EXPECT_EQ(GameFunc::CheckInterstitialsWhenFailed(), Type::none);
}

TEST_F(AdAfterLevel, HoldsTheResultBackUntilItIsClosed) {
    setAB(AB::SHOW_INTERSTITIAL_AD, 0);
    setAB(AB::SHOW_INTERSTITIAL_AD_TYPE, 1);
    const auto push = [](engine::EventId event) {
        engine::EventSystem::Instance().PushSynchronizationEvent(event, platform::ValueList{});
    };
    open(6);
    runSeconds(6);
    engine::KwMapData::Instance().setGameMode(engine::GameEnum::GameModes::LevelCleared);
    GameEventProcess::OpenLevelEndDlg();
    push("EVENT_LEVEL_END");
    runSeconds(1);
    EXPECT_EQ(player().openedLevel, 7) << "it is booked at once";
    EXPECT_FALSE(platform::findObject("winUI"));
    push("EVENT_INTERSTITIAL_CLOSE");
    runSeconds(1);
    EXPECT_TRUE(platform::findObject("winUI"));
}
