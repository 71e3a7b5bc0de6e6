// The messages of the tutorials by number (game/Guidedb.tsv).
#pragma once

#include <string>

#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct GuideInfo {
    std::string ID;
    std::string InfoKey;  // of the text
};

class GuidedbConfMan {
  public:
    void Load(const engine::TableFile& file);
    const GuideInfo* GetInfo(const std::string& id) const { return engine::findValue(_guideDbDict, id); }

  private:
    engine::OrderedMap<std::string, GuideInfo> _guideDbDict;
};

}  // namespace game
