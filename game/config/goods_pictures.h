// How goods look (game/Props.tsv): every window that shows goods asks for their pictures here.
#pragma once

#include <string>

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

// A picture's name is empty where there is none.
struct GoodsPictures {
    engine::GameEnum::GoodsType type;
    std::string icon1, icon2, icon3;
    std::string sourceText;  // key of the text that says where the good comes from

    const std::string& normalIcon() const { return icon1; }
    const std::string& headIcon() const { return icon2; }
    const std::string& headIconBackground() const { return icon3; }
};

class GoodsTable {
  public:
    void load(const engine::TableFile& file);
    // A good without a row has no pictures.
    GoodsPictures picturesOf(engine::GameEnum::GoodsType type) const;

  private:
    engine::OrderedMap<engine::GameEnum::GoodsType, GoodsPictures> rows_;
};

}  // namespace game
