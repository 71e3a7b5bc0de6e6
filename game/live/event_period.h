// When a live event is open, and when what the player has of it begins anew: plain functions of the event's
// row in content/tables/game/Switch.tsv, of what is stored about its times, and of a date. They change
// nothing; Features asks them and stores what they answer.
#pragma once

#include <optional>

#include "engine/core/moment.h"
#include "game/config/feature_table.h"
#include "platform/base/clock.h"

namespace game::EventPeriod {

using platform::DateTime;

// What is stored of an event's times.
struct Times {
    std::optional<DateTime> registered;  // the player's first day
    engine::Moment began;                // the period that runs, for this player
    engine::Moment week;                 // the first day of the last weekly period that was seen

    bool operator==(const Times&) const = default;
};

// Seconds that are left, or one of these.
constexpr int noEnd = -1, over = 0;
constexpr int asInTable = -2;  // of events that sometimes have a clock of their own
int timeLeft(const FeatureInfo& row, const Times& times, DateTime now);
// Also in the right weeks, which depend on whether the game has a server.
bool isInTime(const FeatureInfo& row, const Times& times, DateTime now, bool server);

// What the event's own record says.
struct Record {
    int waiting = 0;        // prizes that were reached and not taken
    bool complete = false;  // nothing is left to do
    bool used = false;      // it has something that the next period must not find
    bool due = false;       // a reason of its own to begin anew
};
struct Next {
    bool begins = false;  // the record begins anew
    Times times;          // to be stored in the same frame, also when it doesn't
};
Next next(const FeatureInfo& row, const Times& times, const Record& record, DateTime now);

// For events that come again with the player's levels: whether `level` has passed a step that `last` had not,
// where there is one every row.Duration levels from row.MinLev on ...
bool passedStep(const FeatureInfo& row, int last, int level);
// ... and the highest of the steps that `level` has reached, where they are listed; none before the first.
std::optional<int> stepOf(const std::vector<int>& steps, int level);

// The name that the event has for a while beside its usual one; empty at other times.
std::string_view secondName(const FeatureInfo& row, DateTime now);

// Which of the groups of weekdays "1,2,3|4,5,6,7" has today, from 0; none when none has.
std::optional<int> weekdayGroup(std::string_view groups, DateTime now);

}  // namespace game::EventPeriod
