#include "game/ads/level_end_ads.h"

#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/level/level_game.h"
#include "game/online/feature_values.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"

using namespace game;
using Type = LevelEndAds::AdKind;
using AB = FeatureValues;

class AdAfterLevel : public StartedGame {
  protected:
    AdAfterLevel() {
        engine::EngineConfig& config = engine::Engine::instance().engineConfig;
        config.add("AdOpenLevel", 5.0f);
        config.add("InterstitialVideoOpenLevel", 5.0f);
        player().openedLevel = 6;
        LevelEndAds::resetAdScore();
    }

    static void setAB(std::string_view key, int value) {
        platform::Settings::shared().setInt("ABTest" + std::string(key), value);
    }
    TestAds ads;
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
        LevelEndAds::resetAdScore();
        setAB(AB::adsBetweenLevels, row.show);
        setAB(AB::adKind, row.format);
        setAB(AB::videoShare, row.rate);
        setAB(AB::adsForPayers, row.payer);
        platform::Settings::shared().setInt("s6_pay_times", row.payments);
        ads.video = row.format != 1;
        EXPECT_EQ(LevelEndAds::interstitialAfterWin(), row.afterWin);
        EXPECT_EQ(LevelEndAds::interstitialAfterWin(), row.afterNextWin);
    }
}

TEST_F(AdAfterLevel, NeedsALevelAndSomebodyWhoHasOne) {
    setAB(AB::adsBetweenLevels, 0);
    setAB(AB::adKind, 1);
    player().openedLevel = 5;
    EXPECT_EQ(LevelEndAds::interstitialAfterWin(), Type::none);
    player().openedLevel = 6;
    EXPECT_EQ(LevelEndAds::interstitialAfterWin(), Type::normal);
    Ads::current = nullptr;
    EXPECT_EQ(LevelEndAds::interstitialAfterLoss(), Type::none);
}

TEST_F(AdAfterLevel, HoldsTheResultBackUntilItIsClosed) {
    setAB(AB::adsBetweenLevels, 0);
    setAB(AB::adKind, 1);
    open(6);
    runSeconds(6);
    engine::liveLevel().setMode(engine::GameEnum::LevelMode::LevelCleared);
    engine::LevelGame::current().lose();  // or win: the end is the same
    runSeconds(1);
    EXPECT_EQ(player().openedLevel, 7) << "it is booked at once";
    EXPECT_FALSE(platform::findObject("winUI"));
    interstitialClosed.send();
    runSeconds(1);
    EXPECT_TRUE(platform::findObject("winUI"));
}
