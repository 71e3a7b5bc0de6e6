#include "engine/core/feature.h"
#include "game/events/discount_pack/discount_pack_data.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "game/shop/products.h"
#include "platform/services/stand_in.h"
#include "tests/game/started_game.h"

using namespace game;

class DiscountPack : public StartedGame {
  protected:
    DiscountPack() { setStandIn("store", StandInAnswer::ok); }
    ~DiscountPack() override { dropStandIn("store"); }
    static bool shows() {
        LiveEvent::beginPeriods();
        return Features::instance().hasButton(LiveEvent::Feature::discountGiftPack);
    }
};

TEST_F(DiscountPack, IsOfferedOnceForEachOfItsLevels) {
    constexpr double day = 86400;
    Clock::shared().useFixed(DateTime::of(2024, 1, 3));  // a Wednesday
    player().openedLevel = 15;
    EXPECT_FALSE(shows());
    player().openedLevel = 17;
    EXPECT_TRUE(shows());
    EXPECT_TRUE(Products::give("discountgift"));
    EXPECT_EQ(player().coins(), 1000);
    EXPECT_FALSE(shows());
    player().openedLevel = 36;
    EXPECT_TRUE(shows());
    EXPECT_TRUE(Products::give("discountgift"));  // an old order
    EXPECT_EQ(player().coins(), 2000);
    EXPECT_TRUE(shows());
    Clock::shared().moveWallClock(2 * day + 1);
    EXPECT_FALSE(shows());
    Clock::shared().moveWallClock(12 * day);
    EXPECT_TRUE(shows());
}

TEST_F(DiscountPack, RestsWhileAFestivalSellsItsOwn) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 3));
    player().openedLevel = 36;
    EXPECT_TRUE(shows());
    EventTrials::open(LiveEvent::Feature::Christmas);
    EXPECT_FALSE(shows());
}
