// New levels won in a row. The next new level begins with power-ups for them, with more for each of the first
// three. A part of the players has this (FeatureValues::winStreak).
#pragma once

#include <span>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class WinningStreakData : public engine::Singleton<WinningStreakData> {
  public:
    static constexpr int most = 3;  // that add something

    engine::Stored<int> winsInARow{"winning_streak"};

    bool isOpen() const;
    // The level being played counts: it is new on the map's road, or a crown level.
    static bool isLevelCounted();
    std::span<const engine::GameEnum::GoodsType> awardGoods() const;

    // The level was won, or lost or left after a move. Only where it is open and counts.
    void countWin();
    void resetWinningStreak();
};

}  // namespace game
