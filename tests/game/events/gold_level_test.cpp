#include "engine/board/live_level.h"
#include "game/events/gold_level/gold_level_data.h"
#include "game/live/live_event.h"
#include "game/player/level_booking.h"
#include "game/player/level_look.h"
#include "tests/game/started_game.h"

using namespace game;

class GoldLevels : public StartedGame {};

TEST_F(GoldLevels, AreWonOnceAndGiveTheirCoins) {
    player().openedLevel = 40;
    GoldLevelData& data = GoldLevelData::instance();
    const int level = data.todaysLevel();
    EXPECT_EQ(data.todaysLevel(), level);
    open(level);
    for (int i = 0; i < 1200 && engine::LevelController::current->mode() != engine::GameEnum::LevelMode::Play;
         ++i)
        runFrames();
    ASSERT_TRUE(isGoldLevel());
    engine::liveLevel().run.gold = 12;
    LevelBooking::bookWonLevel();
    EXPECT_EQ(player().coins(), 12);
    EXPECT_EQ(player().openedLevel, 40);
    EXPECT_EQ(data.isCompleted, 1);
    data.reset();
    EXPECT_EQ(data.isCompleted, 0);
    EXPECT_NE(data.todaysLevel(), level);
}

// All of them can be opened.
TEST_F(GoldLevels, HaveBoards) {
    EXPECT_LT(GoldLevelData::levels(26).size(), GoldLevelData::levels(100).size()) << "more come later";
    for (const int level : GoldLevelData::levels(100)) {
        open(level);
        EXPECT_TRUE(isGoldLevel()) << level;
    }
}
