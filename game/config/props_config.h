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
struct PropsConfig {
    engine::GameEnum::propsType type;
    std::string icon1, icon2, icon3;
    std::string outputStr;  // key of the text that says where the good comes from

    const std::string& GetNormalIcon() const;
    const std::string& GetHeadIcon() const { return icon2; }
    const std::string& GetHeadIconBg() const { return icon3; }
};

class PropsConfigMan {
  public:
    void Load(const engine::TableFile& file);
    // A good without a row has no pictures.
    PropsConfig GetConfig(engine::GameEnum::propsType type) const;

  private:
    engine::OrderedMap<engine::GameEnum::propsType, PropsConfig> _configDict;
};

}  // namespace game
