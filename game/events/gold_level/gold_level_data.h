// The gold level: once a day a level full of coins, which are the player's as far as his moves go. A building
// of the map can bring one, too.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class GoldLevelData : public engine::Singleton<GoldLevelData> {
  public:
    static constexpr int first = 9001, last = 9015;  // content/levels/gold/
    static constexpr bool isOne(int level) { return first <= level && level <= last; }

    engine::Stored<int> isCompleted{"GOLD_LEVEL_COMPLETED_FLAG"};  // 1 until the next one

    int TodayGoldLevel();  // drawn when it is asked for first
    void LevelComplete() { isCompleted = 1; }
    void Reset();  // another one

  private:
    engine::Stored<int> todayGoldLevel_{"GOLD_LEVEL_TODAY_GOLD_LEVEL"};
};

}  // namespace game
