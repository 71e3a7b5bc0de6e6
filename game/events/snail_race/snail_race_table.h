// The races of the snail (game/SnailRacing.tsv): the platforms of each, upwards, with their chests. A player
// gets the one of the level that he has reached.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"

namespace engine {
class TableFile;
}

namespace game {

// A step is a level that was won. Those from minCount on, below maxCount, lead to this platform.
struct SnailRaceFloorInfo {
    int platformIndex = 0, minCount = 0, maxCount = 0;
    std::vector<engine::GoodsItem> awards;
};

struct SnailRaceInfo {
    int index = 0;
    int level = 0;     // opened level from which players get it
    int maxCount = 0;  // steps to the top
    std::vector<SnailRaceFloorInfo> floors;

    // The one that the snail is on its way to; none at the top.
    const SnailRaceFloorInfo* floorAhead(int count) const;
    const SnailRaceFloorInfo* floorOfPlatform(int platformIndex) const;
};

class SnailRaceTable {
  public:
    static const SnailRaceTable& instance();

    void load(const engine::TableFile& file);
    const SnailRaceInfo* find(int index) const;     // the last one in place of one that is missing
    const SnailRaceInfo* raceFor(int level) const;  // none below the first one's
    const std::vector<SnailRaceInfo>& races() const { return races_; }

  private:
    std::vector<SnailRaceInfo> races_;
};

}  // namespace game
