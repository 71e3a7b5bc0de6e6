#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/moon_award/moon_award_runtime_man.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::switchType;

class Moons : public StartedGame {};

TEST_F(Moons, OpenRewardsThatAreTakenOnce) {
    MoonAwardRuntimeMan& moons = MoonAwardRuntimeMan::Instance();
    const MoonAwardConfMan& ladder = ConfigManager::Instance().moonAwardConfMan;
    moons.wipe();  // as other tests win levels
    player().openedLevel = 40;
    const LevelResult level{.number = 39, .highest = true, .firstPass = true, .opensNext = true};
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(moons.hasNewAward) << i;
        LevelEvent::tellWon(level);
    }
    EXPECT_TRUE(moons.hasNewAward);
    EXPECT_EQ(moons.moonCount, 3);
    EXPECT_EQ(moons.AwardCountNotGet(), 1);
    for (int i = 0; i < 2; ++i) {
        moons.take(*ladder.GetInfo(0));
        moons.take(*ladder.GetInfo(1));  // not reached
    }
    EXPECT_EQ(player().playerCoin(), 50);
    EXPECT_EQ(moons.AwardCountNotGet(), 0);

    EventTrials::act(switchType::moonAward, "give", 1000);
    for (int i = 0; const MoonAwardInfo* award = ladder.GetInfo(i); ++i) moons.take(*award);
    EXPECT_FALSE(SwitchRuntimeMan::Instance().NeedShow(switchType::moonAward));
    EventTrials::act(switchType::moonAward, "reset");
    EXPECT_TRUE(SwitchRuntimeMan::Instance().NeedShow(switchType::moonAward));
}
