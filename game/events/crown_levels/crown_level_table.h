// Which levels are crown levels (game/LoopLevel.tsv): pools that are played in turn.
#pragma once

#include "game/config/level_pool.h"

namespace engine {
class TableFile;
}

namespace game {

struct CrownLevelInfo : DifficultyWeights {
    int poolIndex = -1;
    float easyScoreFactor = 1, normalScoreFactor = 1, hardScoreFactor = 1;  // for the scores that crowns need
    std::vector<int> levelIds;

    float scoreFactorOf(engine::GameEnum::LevelDifficulty difficulty) const;
};

class CrownLevelTable {
  public:
    static const CrownLevelTable& instance();

    void load(const engine::TableFile& file);

    // There are pools for a player's first period, if the table has any, and those for all others.
    const CrownLevelInfo* find(bool firstPlay, int index) const;  // the nearest one; none in an empty table
    int poolCount(bool firstPlay) const { return int(pools(firstPlay).size()); }

  private:
    const std::vector<CrownLevelInfo>& pools(bool firstPlay) const {
        return firstPlay && !firstPlayPools_.empty() ? firstPlayPools_ : pools_;
    }
    std::vector<CrownLevelInfo> pools_, firstPlayPools_;
};

// How many moves a level has at a difficulty where its own file doesn't say so (game/LoopLevelMove.tsv); -1
// for levels that aren't listed.
int crownLevelMoves(int levelId, engine::GameEnum::LevelDifficulty difficulty);

// Why a level can't come with several difficulties, as crown levels and those of the tower do: it needs moves
// for each, and a level of the road those that it has there among them. Empty when all is well.
std::string faultOfCrownMoves(int levelId);

}  // namespace game
