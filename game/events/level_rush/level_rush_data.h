// The level rush: for half an hour, new levels that the player wins bring their points into a race against
// four rivals (level_rush_rivals.h). Whoever is first when the time is over wins the prize. There is one race
// a day.
#pragma once

#include "engine/core/goods_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/events/level_rush/level_rush_rivals.h"
#include "platform/base/clock.h"

namespace game {

// game/LevelRush.tsv: what a place in the race wins.
struct LevelRushInfo {
    int index = 0;
    std::vector<engine::GoodsItem> awards;
};
struct LevelRushTable {
    static const LevelRushInfo*
    firstPrize();  // of the first place, the only one that wins; none without a row
};

class LevelRushData : public engine::Singleton<LevelRushData> {
  public:
    static constexpr int totalRaceSeconds = 1800;

    engine::Stored<int> inRace{"IN_RACE"};  // one was begun, and its result not yet seen
    engine::Stored<int> playerScore{"PLAYER_LEVEL_RUSH_SCORE", 0, {0, 1'000'000'000}};
    engine::Stored<int> wins{"PASS_LEVEL_SUCCESS_COUNT", 0, {0, 1000}};
    engine::Stored<int> losses{"PASS_LEVEL_FAIL_COUNT", 0, {0, 1000}};
    engine::Stored<int> stepsWithoutPlayer{"LEVEL_RUSH_AUTO_ADD_SCORE_TIMES"};  // steps without the player
    engine::Stored<int> helpWasSeen{"FIRST_OPEN_LEVEL_RUSH"};

    platform::DateTime levelStartTime;  // of the level that is played
    platform::DateTime offered;         // the day on which the invitation was open last
    int lastRank = 1;                   // that the race's window has shown
    int justGained = 0;                 // points of the last level, which the map has yet to show

    std::vector<LevelRushScore> standings() const;
    int playerRank() const;
    bool hasRankChanged() const { return playerRank() != lastRank; }
    bool isInRaceTime() const;
    int secondsLeft() const;
    bool isDecided() const { return inRace == 1 && !isInRaceTime(); }
    bool hasButton() const;  // there is a race, or one can begin today

    void join();
    // The player has won a new level; or it brought nothing, and only the rivals may go on.
    void noteLevel(int score, bool isSuccess);
    void catchUp();  // the rivals race on while the player is away
    void settle();   // ends the race, and gives the prize if it is won
    void reset();    // another one can begin

  private:
    void advance(LevelRushRivals::Step step);

    engine::Stored<std::string> levelEndTime_{"LEVEL_RUSH_LEVEL_END_TIME", "0"};  // of the last step
    engine::Stored<std::string> rivals_{"ROBOT_LEVEL_RUSH_DATA"};
    engine::Stored<int> caughtUp_{"UPDATE_SCORE_ONCE_ON_TIME_OUT"};  // after the end
};

}  // namespace game
