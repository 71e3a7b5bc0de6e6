// The prizes of seasons and festivals (game/Season.tsv, game/Festival.tsv): nodes that open one after the
// other as the player collects things. Each has goods for everybody and others for who bought the pass.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"

namespace engine {
class TableFile;
}

namespace game {

struct PassNodeInfo {
    int index = 0;       // from 0; its place in the list
    int needCount = 0;   // things collected until it opens
    int startCount = 0;  // those of the node before it
    int more = 0;        // and how many more this one needs
    std::vector<engine::GoodsItem> normalAwards, vipAwards;
};

struct PassInfo {
    int id = 0;  // the number of a season, or a festival's Feature
    std::vector<PassNodeInfo> nodes;
    int maxItemCount = 0;  // all nodes are open

    // That opens next; none when all are open.
    const PassNodeInfo* nextNode(int items) const;
};

class PassTable {
  public:
    static const PassTable& seasons();
    static const PassTable& festivals();

    // Of rows with the columns of Season.tsv.
    template <class List>
    void load(const engine::TableFile& file);
    const PassInfo* find(int id) const;
    int count() const { return int(passes_.size()); }
    const std::vector<PassInfo>& passes() const { return passes_; }

  private:
    void add(int id, PassNodeInfo node);

    std::vector<PassInfo> passes_;
};

}  // namespace game
