// How the play of a level is made easier or harder while it runs (game/LevelFuuu.tsv), by level and by what
// the player has spent. The level controller takes its row at the start of a level.
#pragma once

#include <vector>

namespace engine {
class TableFile;
}

namespace game {

class LevelFuuuConfMan {
  public:
    // As in content/tables/schemas/LevelFuuu.fbs, the percentages as fractions: behind is negative, ahead
    // positive.
    struct FuuuConf {
        float payAmount;
        int startLevel, endLevel;
        int minTargetNum;
        int DefaultCompensate;
        float Compensate, SuperCompensate;
        int CompensateIntervalMin, CompensateIntervalMax;
        float Restrict, SuperRestrict;
        int IntervalMin, IntervalMax;
    };

    void Load(const engine::TableFile& file);
    const FuuuConf* GetFuuuConf(int level) const;

    // Counted by the level controller since the program's start.
    int passLevelCount = 0;        // levels that ended
    int CompensateLevelCount = 0;  // passLevelCount from which help is allowed again
    int RestrictLevelCount = 0;    // and hindrance

  private:
    std::vector<FuuuConf> _fuuuConfs;  // highest payAmount first
};

}  // namespace game
