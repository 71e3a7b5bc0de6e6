// The snail race: every new level that is won takes the snail a step up a stalk, lost ones cost its balloons,
// and a chest waits on each platform that it has reached (snail_climb.h has the rules). A race lasts from one
// weekly period to the next.
#pragma once

#include <optional>

#include "engine/core/goods_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/events/snail_race/snail_climb.h"

namespace game {

struct SnailRaceFloorInfo;

class SnailRaceData : public engine::Singleton<SnailRaceData> {
  public:
    engine::Stored<int> raceIndex{"SnailRacingCurIndex", 0, {0, 1000}};
    engine::Stored<int> floorIndex{"SnailRacingCurFloorIndex", 0, {0, 1'000'000}};  // the snail's step
    engine::Stored<int> balloonCount{
        "SnailRacingWinningStreak", SnailState::balloons, {1, SnailState::balloons}};

    // What the window and the map's button have yet to play: where the snail was when they last showed it.
    std::optional<SnailState> shownInWindow, shownOnButton;
    bool autoOpen = false;  // it has reached a platform, and the window has yet to show it

    const SnailRaceInfo* currentRace() const;  // none without a table
    SnailState state() const { return {balloonCount, floorIndex}; }
    bool isAtFloorBottom() const;  // a lost level would cost nothing
    bool isAtTop() const;

    bool countWin();  // a level was won; false at the top
    void loseLevel();

    bool isAwardClaimed(int platformIndex) const;
    int unclaimedAwardCount() const;     // chests that wait
    void claimAward(int platformIndex);  // gives what is in it, once

    void begin();  // a new race; chests that still wait are given
    void reset();  // nothing is left of it

    // The window opens by itself once a day.
    bool wasSeenToday() const;
    void seeToday();

  private:
    void change(SnailState now);
    bool waits(const SnailRaceFloorInfo& floor) const;

    engine::Stored<std::string> claimed_{"SnailRacingGotAward"};  // platforms, as ",0,2"
    engine::Stored<std::string> daySeen_{"SnailRacingAlreadyAutoOpen"};
};

}  // namespace game
