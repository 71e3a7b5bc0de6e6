// Where the times of live events are stored: when the running period began for this player, and which weekly
// period was seen last.
#pragma once

#include "engine/core/game_enum.h"
#include "game/live/event_period.h"

namespace game::EventTimes {

using engine::GameEnum::Feature;

EventPeriod::Times read(Feature event);
void store(Feature event, const EventPeriod::Times& times);
void forget(Feature event);
// Words in the names of their settings.
inline constexpr std::string_view stored[] = {"SwitchRuntimeMan_LastOpenTime", "string_activity_start_time_"};

// All weeks are one text, "8,638396640000000000|14,...|": the event, and its first day in ticks, or several
// while the clock is behind. What can't be read in it is left out.
struct Week {
    Feature event;
    platform::DateTime first;
    bool operator==(const Week&) const = default;
};
std::vector<Week> weeksOf(std::string_view text);
std::string textOf(const std::vector<Week>& weeks);

}  // namespace game::EventTimes
