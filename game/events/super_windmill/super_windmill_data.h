// The super windmill: ten new levels won, and windmills collect two colours at once until a level is lost.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class SuperWindmillData : public engine::Singleton<SuperWindmillData> {
  public:
    static constexpr int needed = 10;

    engine::Stored<int> currentWinningStreak{"SUPER_WIND_MILL_WINNING_STREAK", 0, {0, 1'000'000}};
    engine::Stored<int> active{"SUPER_WIND_MILL_ACTIVE"};
    engine::Stored<int> neverOpened{"SUPER_WIND_MILL_DLG_NEVER_POP", 1};   // its window
    engine::Stored<int> staysForTests{"SUPER_WIND_MILL_ACTIVE_FOR_TEST"};  // whatever is lost

    void countWin(int levels = 1);
    void resetWinningStreak();  // a level was lost; on the way to the first ten nothing is
    bool isActive() const;
};

}  // namespace game
