// Tells which live events and features are open: those that are switched on for the player's level
// (content/tables/game/Switch.tsv). None is yet; the periods of events that come and go are not counted here,
// and such events stay closed.
#pragma once

#include "engine/core/game_enum.h"

namespace game {

class SwitchRuntimeMan {
  public:
    using switchType = engine::GameEnum::switchType;

    bool IsOpen(switchType t) const;
    bool NeedShow(switchType t) const { return IsOpen(t); }  // its button on the map
    // Levels drop something for it. An event that has enough says so here.
    bool TakesItems(switchType t) const { return IsOpen(t); }
    bool IsInLevel(switchType t, int level) const;
    int GetOpenLevel(switchType t) const;  // -1 when it is switched off
    bool DailyTaskCanOpen() const;
    bool IsCrowRankOpen() const { return IsOpen(switchType::loopLevel); }  // the ranking of crown levels
};

}  // namespace game
