#include "engine/core/feature.h"
#include "game/config/map_award_tables.h"
#include "game/config/tables.h"
#include "game/events/moon_award/moon_awards.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;

class Moons : public StartedGame {};

TEST_F(Moons, OpenRewardsThatAreTakenOnce) {
    MoonAwards& moons = MoonAwards::instance();
    const MoonAwardTable& ladder = Tables::instance().moonAwardTable;
    moons.wipe();  // as other tests win levels
    player().openedLevel = 40;
    const LevelResult level{.number = 39, .highest = true, .firstPass = true, .opensNext = true};
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(moons.hasNewAward) << i;
        LevelEvent::tellWon(level);
    }
    EXPECT_TRUE(moons.hasNewAward);
    EXPECT_EQ(moons.moonCount, 3);
    EXPECT_EQ(moons.unclaimedAwardCount(), 1);
    for (int i = 0; i < 2; ++i) {
        moons.take(*ladder.find(0));
        moons.take(*ladder.find(1));  // not reached
    }
    EXPECT_EQ(player().coins(), 50);
    EXPECT_EQ(moons.unclaimedAwardCount(), 0);

    EventTrials::act(Feature::moonAward, "give", 1000);
    for (int i = 0; const MoonAwardInfo* award = ladder.find(i); ++i) moons.take(*award);
    EXPECT_FALSE(Features::instance().hasButton(Feature::moonAward));
    EventTrials::act(Feature::moonAward, "reset");
    EXPECT_TRUE(Features::instance().hasButton(Feature::moonAward));
}
