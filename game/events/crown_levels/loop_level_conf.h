// Which levels are crown levels (game/LoopLevel.tsv): pools that are played in turn.
#pragma once

#include "game/config/level_pool.h"

namespace engine {
class TableFile;
}

namespace game {

struct LoopLevelInfo : DifficultyWeights {
    int poolIndex = -1;
    float easyScoreMul = 1, normalScoreMul = 1, hardScoreMul = 1;  // for the scores that crowns need
    std::vector<int> levelIds;

    float GetScoreMul(engine::GameEnum::levelDifficulty difficulty) const;
};

class LoopLevelConfMan {
  public:
    static const LoopLevelConfMan& Instance();

    void Load(const engine::TableFile& file);

    // There are pools for a player's first period, if the table has any, and those for all others.
    const LoopLevelInfo* GetInfo(bool firstPlay, int index) const;  // the nearest one; none in an empty table
    int GetPoolCount(bool firstPlay) const { return int(pools(firstPlay).size()); }

  private:
    const std::vector<LoopLevelInfo>& pools(bool firstPlay) const {
        return firstPlay && !infoListFirstPlay_.empty() ? infoListFirstPlay_ : infoList_;
    }
    std::vector<LoopLevelInfo> infoList_, infoListFirstPlay_;
};

// How many moves a level has at a difficulty where its own file doesn't say so (game/LoopLevelMove.tsv); -1
// for levels that aren't listed.
int GetLoopLevelMoves(int levelId, engine::GameEnum::levelDifficulty difficulty);

}  // namespace game
