// Tells which live events and features are open: those that are switched on for the player's level and the
// present date (content/tables/game/Switch.tsv), and what an event's own record says to it (live_event.h).
#pragma once

#include <map>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "platform/base/clock.h"

namespace game {

class LiveEvent;
struct SwitchInfo;

class SwitchRuntimeMan : public engine::Singleton<SwitchRuntimeMan> {
  public:
    using switchType = engine::GameEnum::switchType;

    bool IsOpen(switchType t) const;
    bool NeedShow(switchType t) const;  // its button on the map: also for prizes that are left
    // Levels drop something for it.
    bool TakesItems(switchType t) const;
    // The one festival that gets them: the first that is open and has room; or none.
    const SwitchInfo* HaveFestivalDropItem() const;
    bool IsInLevel(switchType t, int level) const;
    bool isInTime(switchType t) const;             // by the calendar alone
    int GetActivityCloseTime(switchType t) const;  // seconds left, or EventPeriod::noEnd or over
    int GetOpenLevel(switchType t) const;          // -1 when it is switched off
    bool DailyTaskCanOpen() const;
    // The event's second name, as long as it has that; else empty.
    std::string_view GetActivityEventName(switchType t) const;

    // Begins the event's next period when it is due.
    void CheckResetData(const LiveEvent& event);

    // Events that testers have opened, whatever the table says.
    struct Trial {
        platform::DateTime until;
        bool ended = false;  // what was left has been given
    };
    std::map<switchType, Trial> trials;

  private:
    bool admits(switchType t) const;  // at some time
};

}  // namespace game
