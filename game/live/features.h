// Tells which live events and features are open: those that are switched on for the player's level and the
// present date (content/tables/game/Switch.tsv), and what an event's own record says to it (live_event.h).
#pragma once

#include <map>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "platform/base/clock.h"

namespace game {

class LiveEvent;
struct FeatureInfo;

class Features : public engine::Singleton<Features> {
  public:
    using Feature = engine::GameEnum::Feature;

    bool isOpen(Feature t) const;
    bool hasButton(Feature t) const;  // its button on the map: also for prizes that are left
    // Levels drop something for it.
    bool takesItems(Feature t) const;
    // The one festival that gets them: the first that is open and has room; or none.
    const FeatureInfo* festivalWithDrops() const;
    bool isOpenAtLevel(Feature t, int level) const;
    bool isInTime(Feature t) const;     // by the calendar alone
    int secondsLeft(Feature t) const;   // seconds left, or EventPeriod::noEnd or over
    int firstLevelOf(Feature t) const;  // -1 when it is switched off
    bool canOpenDailyTasks() const;
    // The event's second name, as long as it has that; else empty.
    std::string_view secondName(Feature t) const;

    // Begins the event's next period when it is due.
    void beginPeriodIfDue(const LiveEvent& event);

    // Events that testers have opened, whatever the table says.
    struct Trial {
        platform::DateTime until;
        bool ended = false;  // what was left has been given
    };
    std::map<Feature, Trial> trials;

  private:
    bool admits(Feature t) const;  // at some time
};

}  // namespace game
