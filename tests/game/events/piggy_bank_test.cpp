#include "engine/core/feature.h"
#include "game/events/piggy_bank/gold_pig_data.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "platform/services/stand_in.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;

class PiggyBank : public StartedGame {
  protected:
    PiggyBank() { setStandIn("store", StandInAnswer::ok); }
    ~PiggyBank() override { dropStandIn("store"); }

    static GoldPigData& bank() { return GoldPigData::instance(); }
    static bool shows() { return Features::instance().hasButton(Feature::goldenPigCoin); }
};

TEST_F(PiggyBank, ComesAgainSomeLevelsAfterItWasOpened) {
    const GoldPigCoinTable& table = GoldPigCoinTable::instance();
    player().openedLevel = 35;
    ASSERT_TRUE(shows());
    EventTrials::act(Feature::goldenPigCoin, "give", 1000);
    EXPECT_EQ(bank().savings, table.maxCoins);
    bank().buyCoin();
    EXPECT_EQ(player().coins(), table.maxCoins);
    EXPECT_FALSE(shows());
    bank().buyCoin();  // an order that was paid before and arrives now
    EXPECT_EQ(player().coins(), table.maxCoins + table.coinsToBuy);
    LiveEvent::beginPeriods();
    EXPECT_FALSE(shows());
    player().openedLevel = 35 + 30;
    LiveEvent::beginPeriods();
    EXPECT_TRUE(shows());
    EXPECT_EQ(bank().savings, 0);
}
