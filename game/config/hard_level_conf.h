// Roads of hard levels beside the map's (game/HardLevel.tsv).
#pragma once

#include <array>
#include <vector>

#include "engine/core/game_item.h"

namespace engine {
class TableFile;
}

namespace game {

struct HardLevelConf {
    int id;
    int openlevel;  // of the map
    std::array<int, 3> levels;
    std::vector<engine::GameItemConf> award;
};

class HardLevelConfMan {
  public:
    void Load(const engine::TableFile& file);
    const std::vector<HardLevelConf>& rows() const { return _dict; }

  private:
    std::vector<HardLevelConf> _dict;
};

}  // namespace game
