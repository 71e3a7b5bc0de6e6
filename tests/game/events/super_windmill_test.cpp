#include "game/events/super_windmill/super_wind_mill_data.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;

class SuperWindmill : public StartedGame {
  protected:
    static SuperWindMillData& mill() { return SuperWindMillData::Instance(); }
    static void win(int times, int level = 35, bool isNew = true) {
        player().openedLevel = std::max(player().openedLevel.get(), level + 1);
        for (; times > 0; --times)
            LevelEvent::tellWon({.number = level, .highest = isNew, .firstPass = isNew});
    }
    static void lose() { LevelEvent::tellLost({.number = 35}); }
};

TEST_F(SuperWindmill, IsEarnedByTenNewLevelsAndLostWithOne) {
    win(1, 29);  // opens the event
    EXPECT_EQ(mill().CurWinningStreak, 0);
    win(7);
    lose();
    EXPECT_EQ(mill().CurWinningStreak, 7);
    win(2);
    win(1, 12, false);
    EXPECT_FALSE(mill().IsSuperWindWillActive());
    win(1);
    EXPECT_TRUE(mill().IsSuperWindWillActive());
    open(36);
    EXPECT_TRUE(engine::GameManager::current->SuperWIND_MILL);
    win(3);
    lose();
    EXPECT_EQ(mill().CurWinningStreak, 0);
    EXPECT_FALSE(mill().IsSuperWindWillActive());

    mill().AddWinningStreak(mill().needed);
    mill().staysForTests = 1;
    lose();
    EXPECT_TRUE(mill().IsSuperWindWillActive()) << "a tester keeps it";
}
