// Plays a level without a person, as fast as it goes, in the normal frames of the real play scene. The level
// test (level_test.h) starts it with a fresh player for each run.
#pragma once

#include <string>

#include "engine/core/game_enum.h"

namespace tools {

enum class autoTestType {
    pass,        // can it be won at all: five times the moves, and hammers now and then
    difficulty,  // as a person plays, with the level's own moves
};

struct LevelRun {
    enum class End { won, lost, stuck };
    End end = End::stuck;
    int moves = 0;  // made
    int limit = 0;  // 0 for none
    int score = 0;  // with the bonus of a won level
    int stars = 0;
    int seconds = 0;     // of game time, without the bonus
    std::string reason;  // for being stuck, with the board
};

class AutoTestRobot {
  public:
    explicit AutoTestRobot(autoTestType type) : type_(type) {}

    // The time and chance of run number `run`: the same number gives the same game.
    static void prepare(int run);
    // The game must have started; the level becomes the player's latest one.
    LevelRun play(int level, int run);

  private:
    bool open(int level);
    void SwipJewel();
    void tapPowerUp();
    void useHammers() const;
    bool ended() const;
    bool restedFor(double seconds);
    void readEnd(int level);
    LevelRun stuck(const std::string& why);

    autoTestType type_;
    LevelRun run_;
    int rested_ = 0;  // frames
};

}  // namespace tools
