// Which live events and features exist, and when each is open (game/Switch.tsv). SwitchRuntimeMan answers
// from these rows; an event without a row is closed.
#pragma once

#include <string>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

// The columns are described in content/tables/schemas/Switch.fbs.
struct SwitchInfo {
    engine::GameEnum::switchType ActivityID;
    std::string Name, ConfFile;
    int Switch, MinLev, MaxLev, TimeType;
    std::string StartTime, EndTime;
    int RegisterTime, Duration;
    std::string ExName, ExStartTime, ExEndTime;
};

class SwitchConfMan {
  public:
    void Load(const engine::TableFile& file);

    const SwitchInfo* GetInfo(engine::GameEnum::switchType t) const;
    // The festivals that are switched on, in the order of the table.
    std::vector<const SwitchInfo*> GetFestivalInfo() const;

  private:
    engine::OrderedMap<engine::GameEnum::switchType, SwitchInfo> _switchDict;
};

}  // namespace game
