// The messages of the tutorials by number (game/Guidedb.tsv).
#pragma once

#include <string>

#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct GuideInfo {
    std::string id;
    std::string textKey;  // of the text
};

class GuideTable {
  public:
    void load(const engine::TableFile& file);
    const GuideInfo* find(const std::string& id) const { return engine::findValue(rows_, id); }

  private:
    engine::OrderedMap<std::string, GuideInfo> rows_;
};

}  // namespace game
