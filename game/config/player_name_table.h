// Names for rivals in each language (game/PlayerName.tsv). A language is named as its column:
// "En", "ZhHans".
#pragma once

#include <string>
#include <vector>

#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct PlayerNames {
    std::vector<std::string> names;  // the names
};

class PlayerNameTable {
  public:
    void load(const engine::TableFile& file);

    const engine::OrderedMap<std::string, PlayerNames>& languages() const { return languages_; }

  private:
    engine::OrderedMap<std::string, PlayerNames> languages_;  // only languages that have names
};

}  // namespace game
