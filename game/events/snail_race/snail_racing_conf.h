// The races of the snail (game/SnailRacing.tsv): the platforms of each, upwards, with their chests. A player
// gets the one of the level that he has reached.
#pragma once

#include <vector>

#include "engine/core/game_item.h"

namespace engine {
class TableFile;
}

namespace game {

// A step is a level that was won. Those from minCount on, below maxCount, lead to this platform.
struct SnailRacingFloorInfo {
    int platformIndex = 0, minCount = 0, maxCount = 0;
    std::vector<engine::GameItemConf> awardList;
};

struct SnailRacingInfo {
    int index = 0;
    int level = 0;     // opened level from which players get it
    int maxCount = 0;  // steps to the top
    std::vector<SnailRacingFloorInfo> floorInfoList;

    // The one that the snail is on its way to; none at the top.
    const SnailRacingFloorInfo* GetCurFloorInfo(int count) const;
    const SnailRacingFloorInfo* GetFloorInfoByPlatformIndex(int platformIndex) const;
};

class SnailRacingConfMan {
  public:
    static const SnailRacingConfMan& Instance();

    void Load(const engine::TableFile& file);
    const SnailRacingInfo* GetInfo(int index) const;         // the last one in place of one that is missing
    const SnailRacingInfo* GetInfoByLevel(int level) const;  // none below the first one's
    const std::vector<SnailRacingInfo>& races() const { return races_; }

  private:
    std::vector<SnailRacingInfo> races_;
};

}  // namespace game
