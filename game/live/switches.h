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

class Switches : public engine::Singleton<Switches> {
  public:
    using SwitchType = engine::GameEnum::SwitchType;

    bool isOpen(SwitchType t) const;
    bool hasButton(SwitchType t) const;  // its button on the map: also for prizes that are left
    // Levels drop something for it.
    bool takesItems(SwitchType t) const;
    // The one festival that gets them: the first that is open and has room; or none.
    const SwitchInfo* festivalWithDrops() const;
    bool isOpenAtLevel(SwitchType t, int level) const;
    bool isInTime(SwitchType t) const;     // by the calendar alone
    int secondsLeft(SwitchType t) const;   // seconds left, or EventPeriod::noEnd or over
    int firstLevelOf(SwitchType t) const;  // -1 when it is switched off
    bool canOpenDailyTasks() const;
    // The event's second name, as long as it has that; else empty.
    std::string_view secondName(SwitchType t) const;

    // Begins the event's next period when it is due.
    void beginPeriodIfDue(const LiveEvent& event);

    // Events that testers have opened, whatever the table says.
    struct Trial {
        platform::DateTime until;
        bool ended = false;  // what was left has been given
    };
    std::map<SwitchType, Trial> trials;

  private:
    bool admits(SwitchType t) const;  // at some time
};

}  // namespace game
