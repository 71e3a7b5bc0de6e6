// The snail race: every new level that is won takes the snail a step up a stalk, lost ones cost its balloons,
// and a chest waits on each platform that it has reached (snail_climb.h has the rules). A race lasts from one
// weekly period to the next.
#pragma once

#include <optional>

#include "engine/core/game_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/events/snail_race/snail_climb.h"

namespace game {

struct SnailRacingFloorInfo;

class SnailRacingData : public engine::Singleton<SnailRacingData> {
  public:
    engine::Stored<int> CurRacingIndex{"SnailRacingCurIndex", 0, {0, 1000}};
    engine::Stored<int> curFloorIndex{"SnailRacingCurFloorIndex", 0, {0, 1'000'000}};  // the snail's step
    engine::Stored<int> BalloonCount{
        "SnailRacingWinningStreak", SnailState::balloons, {1, SnailState::balloons}};

    // What the window and the map's button have yet to play: where the snail was when they last showed it.
    std::optional<SnailState> lastInfoForDlgDisplay, lastInfoForActvityBtnDisplay;
    bool autoOpen = false;  // it has reached a platform, and the window has yet to show it

    const SnailRacingInfo* CurSnailRacingInfo() const;  // none without a table
    SnailState state() const { return {BalloonCount, curFloorIndex}; }
    bool InCurFloorBottom() const;  // a lost level would cost nothing
    bool isAtTop() const;

    bool AddWinningStreak();  // a level was won; false at the top
    void ReduceWinningStreak();

    bool IsAwardGot(int platformIndex) const;
    int GetAwardUnGetCount() const;    // chests that wait
    void GetAward(int platformIndex);  // gives what is in it, once

    void OpenActivity();  // a new race; chests that still wait are given
    void Reset();         // nothing is left of it

    // The window opens by itself once a day.
    bool wasSeenToday() const;
    void seeToday();

  private:
    void change(SnailState now);
    bool waits(const SnailRacingFloorInfo& floor) const;

    engine::Stored<std::string> awardGotList_{"SnailRacingGotAward"};  // platforms, as ",0,2"
    engine::Stored<std::string> daySeen_{"SnailRacingAlreadyAutoOpen"};
};

}  // namespace game
