// The game plays its own levels by its hints, with all of its rules: each comes to its end. By hand for
// longer: EVERY_LEVEL=20 ./game_tests --gtest_filter='EveryLevel*'; one that hung: EVERY_LEVEL=16:5
#include <cstring>

#include "engine/board/live_level.h"
#include "engine/level/board_text.h"
#include "engine/level/parts/hint.h"
#include "tests/game/started_game.h"

using namespace engine;
using enum GameEnum::LevelMode;

class EveryLevel : public StartedGame {
  protected:
    // Until it is won or there are no moves left; answers the board as it is then, and the score.
    std::string play(int level, int seed) {
        SCOPED_TRACE(concat("level ", level, ", seed ", seed));
        startAgain();
        Clock::shared().reset();
        Clock::shared().useFixed(DateTime::of(2024, 1, 1, 12));
        Clock::shared().moveWallClock(seed * 0.001);  // a level takes its chances from there
        Random::shared().reseed(uint64_t(seed));
        player().openedLevel = level;
        open(level);
        LevelController& controller = *LevelController::current;
        controller.hint.playsItself = true;
        constexpr int longest = 60 * 60;  // frames without a move
        int moves = 0, idle = 0;
        for (; idle < longest; ++idle) {
            const GameEnum::LevelMode mode = controller.mode();
            if (mode == LevelCleared || mode == TimeUp) break;
            if (mode == Paused && liveLevel().run.movesLeft == 0 && liveLevel().maxMoves > 0) break;
            if (liveLevel().run.movesUsed != moves) moves = liveLevel().run.movesUsed, idle = 0;
            runFrames();
        }
        EXPECT_LT(idle, longest) << "it hangs in mode " << enumName(controller.mode()) << "\n"
                                 << boardText(liveBoard());
        const std::string end = concat(boardText(liveBoard()), " ", liveLevel().run.score);
        runFrames(2);  // whoever waits for the end hears of it before the next level
        return end;
    }
};

TEST_F(EveryLevel, ComesToItsEnd) {
    const char* wanted = std::getenv("EVERY_LEVEL");
    if (const char* seed = wanted ? std::strchr(wanted, ':') : nullptr)
        return (void)play(std::atoi(wanted), std::atoi(seed + 1));
    const int seeds = wanted ? std::atoi(wanted) : 1;
    for (int level = 1; level <= game::Player::instance().mapLevels; ++level)
        for (int seed = 1; seed <= seeds && !HasFailure(); ++seed) play(level, seed);
}

TEST_F(EveryLevel, IsTheSameWithTheSameSeedAndMoves) {
    const std::string first = play(5, 1);
    EXPECT_EQ(play(5, 1), first);
    EXPECT_NE(play(5, 2), first);
}
