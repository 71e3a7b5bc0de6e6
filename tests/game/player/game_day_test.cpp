#include "engine/core/configure.h"
#include "tests/game/started_game.h"

using platform::Clock;

class GameDays : public StartedGame {};

TEST_F(GameDays, EndAtMidnight) {
    engine::Configure& configure = engine::Configure::Instance();
    configure.curMaxLevelDecCount = 3;
    player().AdForItemGloveCount = 1;  // booster for a video
    Clock::shared().moveWallClock(11 * 3600);
    runSeconds(11);
    EXPECT_EQ(configure.curMaxLevelDecCount, 3);
    Clock::shared().moveWallClock(2 * 3600);
    runSeconds(11);
    EXPECT_EQ(configure.curMaxLevelDecCount, 0);
    EXPECT_EQ(player().AdForItemGloveCount, 0);
    configure.curMaxLevelDecCount = 3;
    Clock::shared().moveWallClock(-86400);
    runSeconds(11);
    EXPECT_EQ(configure.curMaxLevelDecCount, 3) << "the clock was set back";
}
