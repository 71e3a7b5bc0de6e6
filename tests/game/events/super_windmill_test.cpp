#include "game/events/super_windmill/super_windmill_data.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;

class SuperWindmill : public StartedGame {
  protected:
    static SuperWindmillData& mill() { return SuperWindmillData::instance(); }
    static void win(int times, int level = 35, bool isNew = true) {
        player().openedLevel = std::max(player().openedLevel.get(), level + 1);
        for (; times > 0; --times)
            LevelEvent::tellWon({.number = level, .highest = isNew, .firstPass = isNew});
    }
    static void lose(bool forLives = true) { LevelEvent::tellLost({.number = 35, .forLives = forLives}); }
};

TEST_F(SuperWindmill, IsEarnedByTenNewLevelsAndLostWithOne) {
    win(1, 29);  // opens the event
    EXPECT_EQ(mill().currentWinningStreak, 0);
    win(7);
    lose();
    EXPECT_EQ(mill().currentWinningStreak, 7);
    win(2);
    win(1, 12, false);
    EXPECT_FALSE(mill().isActive());
    win(1);
    EXPECT_TRUE(mill().isActive());
    open(36);
    EXPECT_TRUE(engine::LevelController::current->superColorBombs);
    win(3);
    lose(false);
    EXPECT_TRUE(mill().isActive()) << "as in the tower";
    lose();
    EXPECT_EQ(mill().currentWinningStreak, 0);
    EXPECT_FALSE(mill().isActive());

    mill().countWin(mill().needed);
    mill().staysForTests = 1;
    lose();
    EXPECT_TRUE(mill().isActive()) << "a tester keeps it";
}
