// The gold level: once a day a level full of coins, which are the player's as far as his moves go. A building
// of the map can bring one, too.
#pragma once

#include <vector>

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class GoldLevelData : public engine::Singleton<GoldLevelData> {
  public:
    // Those that come once the player has reached a level of the map (GoldLevel.tsv).
    static std::vector<int> levels(int reached);
    static bool isOne(int level);

    engine::Stored<int> isCompleted{"GOLD_LEVEL_COMPLETED_FLAG"};  // 1 until the next one

    int todaysLevel();  // drawn when it is asked for first
    void complete() { isCompleted = 1; }
    void reset();  // another one

  private:
    void draw();

    engine::Stored<int> todayGoldLevel_{"GOLD_LEVEL_TODAY_GOLD_LEVEL"};
};

}  // namespace game
