// Packs (game/GiftPack.tsv): goods that tables give as one. GiftPacks::open takes them apart.
#pragma once

#include <string>
#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct GiftPackInfo {
    int id;  // as a good has it
    std::vector<engine::GoodsItem> itemList;
    std::string picture;  // its picture
};

class GiftPackTable {
  public:
    void load(const engine::TableFile& file);
    const GiftPackInfo* find(int index) const { return engine::findValue(rows_, index); }

  private:
    engine::OrderedMap<int, GiftPackInfo> rows_;
};

}  // namespace game
