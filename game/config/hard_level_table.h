// Roads of hard levels beside the map's (game/HardLevel.tsv).
#pragma once

#include <array>
#include <vector>

#include "engine/core/goods_item.h"

namespace engine {
class TableFile;
}

namespace game {

struct HardLevelInfo {
    int id;
    int opensAtLevel;  // of the map
    std::array<int, 3> levels;
    std::vector<engine::GoodsItem> award;
};

class HardLevelTable {
  public:
    void load(const engine::TableFile& file);
    const std::vector<HardLevelInfo>& rows() const { return rows_; }

  private:
    std::vector<HardLevelInfo> rows_;
};

}  // namespace game
