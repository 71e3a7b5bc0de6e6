// What crowns bring. Within a period they lead from one chest to the next (game/LoopLevelAward.tsv): a series
// that comes once, then one that begins again and again. And the places in a group of the crown ranking have
// a prize each (game/CrownGroupAward.tsv).
#pragma once

#include <vector>

#include "engine/core/goods_item.h"

namespace engine {
class TableFile;
}

namespace game {

struct CrownChest {
    int crownsBefore = 0;  // of the chest before it
    int crownsNeeded = 0;  // from there on; 0 for no chest
    std::vector<engine::GoodsItem> awards;
};

class CrownChestTable {
  public:
    static const CrownChestTable& instance();

    void load(const engine::TableFile& file);

    // The next chest for who has so many crowns.
    CrownChest find(int crownCount) const;
    // The chests that are reached on the way from one count to another.
    std::vector<CrownChest> chestsBetween(int start, int end) const;

  private:
    struct CrownChestInfo {
        int crownCount;
        std::vector<engine::GoodsItem> awards;
    };
    std::vector<CrownChestInfo> once_, repeated_;  // by their crowns
};

// For a place from 1; none where there is no prize.
const std::vector<engine::GoodsItem>* crownGroupAward(int rank);

}  // namespace game
