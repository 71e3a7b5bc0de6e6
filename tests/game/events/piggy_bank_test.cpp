#include "engine/core/switch_type.h"
#include "game/events/piggy_bank/gold_pig_data.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "platform/services/stand_in.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::switchType;

class PiggyBank : public StartedGame {
  protected:
    PiggyBank() { setStandIn("store", StandInAnswer::ok); }
    ~PiggyBank() override { dropStandIn("store"); }

    static GoldPigData& bank() { return GoldPigData::Instance(); }
    static bool shows() { return SwitchRuntimeMan::Instance().NeedShow(switchType::goldenPigCoin); }
};

TEST_F(PiggyBank, ComesAgainSomeLevelsAfterItWasOpened) {
    const GoldPigCoinConfMan& table = GoldPigCoinConfMan::Instance();
    player().openedLevel = 35;
    ASSERT_TRUE(shows());
    EventTrials::act(switchType::goldenPigCoin, "give", 1000);
    EXPECT_EQ(bank().curCoin, table.GoldenPigCoinMax);
    bank().BuyCoin();
    EXPECT_EQ(player().playerCoin(), table.GoldenPigCoinMax);
    EXPECT_FALSE(shows());
    bank().BuyCoin();  // an order that was paid before and arrives now
    EXPECT_EQ(player().playerCoin(), table.GoldenPigCoinMax + table.GoldenPigCoinCanBuy);
    LiveEvent::beginPeriods();
    EXPECT_FALSE(shows());
    player().openedLevel = 35 + 30;
    LiveEvent::beginPeriods();
    EXPECT_TRUE(shows());
    EXPECT_EQ(bank().curCoin, 0);
}
