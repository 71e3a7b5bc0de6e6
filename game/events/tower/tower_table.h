// The towers and the chests of their floors (game/TowerLevel.tsv, game/TowerAward.tsv). A player gets the
// tower of the level that he has reached.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"
#include "game/config/level_pool.h"

namespace engine {
class TableFile;
}

namespace game {

// A place on a floor, for which one of several levels is drawn.
struct TowerLevelInfo {
    std::vector<int> levelIds;
    DifficultyWeights difficulty;

    // One that isn't among the used ones, as long as there is any.
    int drawLevel(const std::vector<int>& used, platform::Random& random = platform::Random::shared()) const;
};

struct TowerInfo {
    int minGameLevel = 0;  // opened level from which players get it
    int index = 0;         // in the table
    std::vector<std::vector<TowerLevelInfo>> floors;
};

class TowerLevelTable {
  public:
    static const TowerLevelTable& instance();

    void load(const engine::TableFile& file);
    const TowerInfo* towerFor(int level) const;  // none below the first one's
    const std::vector<TowerInfo>& towers() const { return towers_; }

  private:
    std::vector<TowerInfo> towers_;
};

// The goods in a floor's chest, which counts from 1; none where there is no such floor.
const std::vector<engine::GoodsItem>& towerAward(int floor);

}  // namespace game
