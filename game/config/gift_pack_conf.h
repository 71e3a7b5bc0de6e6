// Packs (game/GiftPack.tsv): goods that tables give as one. GameItemConf::OpenGiftPacks takes them apart.
#pragma once

#include <string>
#include <vector>

#include "engine/core/game_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct GiftPackInfo {
    int id;  // as a good has it
    std::vector<engine::GameItemConf> itemList;
    std::string appearace;  // its picture
};

class GiftPackConfMan {
  public:
    void Load(const engine::TableFile& file);
    const GiftPackInfo* GetInfo(int index) const { return engine::findValue(_dict, index); }

  private:
    engine::OrderedMap<int, GiftPackInfo> _dict;
};

}  // namespace game
