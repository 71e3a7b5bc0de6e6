// Names for players and rivals in each language (game/PlayerName.tsv). A language is named as its column:
// "En", "ZhHans".
#pragma once

#include <string>
#include <vector>

#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct PlayerNameContestInfo {
    std::vector<std::string> awardItemList;  // the names
};

class PlayerNameConfMan {
  public:
    void Load(const engine::TableFile& file);

    const PlayerNameContestInfo* GetInfo(const std::string& language) const {
        return engine::findValue(_dailyDict, language);
    }
    const engine::OrderedMap<std::string, PlayerNameContestInfo>& languages() const { return _dailyDict; }

  private:
    engine::OrderedMap<std::string, PlayerNameContestInfo> _dailyDict;  // only languages that have names
};

}  // namespace game
