#include "game/player/failures.h"
#include "tests/game/started_game.h"

using platform::Clock;

class GameDays : public StartedGame {};

TEST_F(GameDays, EndAtMidnight) {
    game::Failures::helpsToday = 3;
    engine::Stored<int> gloveForVideo{"adforitem_flag_glove"};
    gloveForVideo = 1;
    Clock::shared().moveWallClock(11 * 3600);
    runSeconds(11);
    EXPECT_EQ(game::Failures::helpsToday, 3);
    Clock::shared().moveWallClock(2 * 3600);
    runSeconds(11);
    EXPECT_EQ(game::Failures::helpsToday, 0);
    EXPECT_EQ(gloveForVideo, 0);
    game::Failures::helpsToday = 3;
    Clock::shared().moveWallClock(-86400);
    runSeconds(11);
    EXPECT_EQ(game::Failures::helpsToday, 3) << "the clock was set back";
}
