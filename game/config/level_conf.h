// Two small tables about levels: which have a second form for the level test (game/LevelAB.tsv), and how
// levels get easier after failures (game/LevelProtection.tsv).
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/game_item.h"

namespace engine {
class TableFile;
}

namespace game {

class LevelABConfMan {
  public:
    void Load(const engine::TableFile& file);
    bool GetInfo(int index) const;        // the level has a second form
    bool IsABTestLevel(int index) const;  // and this player gets it

  private:
    std::unordered_map<int, bool> _dict;
};

class LevelProtectionConfMan {
  public:
    void Load(const engine::TableFile& file);
    // None for a level without an entry of its own; level 0 holds what serves all those.
    const engine::DropDecayInfo* GetInfo(int index) const;

  private:
    std::vector<engine::DropDecayInfo> _infos;
    std::unordered_map<int, size_t> _dict;  // level to its place in _infos: a row may cover many levels
};

}  // namespace game
