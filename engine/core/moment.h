// When something began, by a wall clock that may be wrong for a while.
//
// A clock that is behind it changes nothing for good: the moment holds again as soon as the clock has passed
// it. Until then time counts from when that was noticed, so that what began under a clock that had run ahead
// comes to its end, too.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/clock.h"

namespace engine {

struct Moment {
    using DateTime = platform::DateTime;
    Moment() = default;  // never
    Moment(DateTime date) : dates{date} {}

    // The moment itself, and behind it what clocks showed that were found to be behind; each is before the
    // last.
    std::vector<DateTime> dates;

    bool isKnown() const { return !dates.empty(); }
    DateTime date() const { return dates.empty() ? DateTime() : dates.front(); }
    // From when on time counts for a clock that shows `now`.
    DateTime since(DateTime now) const;
    // Whoever asks about a stored moment has to store it anew when this has changed it.
    void notice(DateTime now);
    bool isAhead() const { return dates.size() > 1; }  // when it was last noticed

    std::string text() const;  // "2027/01/15 09:00:00", and "|" before further ones
    static Moment parse(std::string_view text);

    bool operator==(const Moment&) const = default;
};

}  // namespace engine
