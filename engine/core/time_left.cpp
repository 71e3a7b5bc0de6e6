#include "engine/core/time_left.h"

#include <algorithm>

#include "engine/core/stored_moment.h"
#include "platform/storage/settings.h"

namespace engine {

using namespace platform;

namespace {

constexpr double longest = 1e9;  // seconds; more than anybody will play, and a whole number can hold it

}  // namespace

double TimeLeft::seconds() const {
    const DateTime date = storedMoment(dateKey_), now = Clock::shared().utc();
    const bool counted = Settings::shared().has(secondsKey_);
    double left = counted ? std::min<double>(Settings::shared().getFloat(secondsKey_), longest)
                          : date.secondsSince(now);
    if (left <= 0) return 0;
    const bool known = date.ticks && date <= now;
    if (known) left = std::max(left - now.secondsSince(date), 0.0);
    if (!known || left == 0) set(left);  // what is over stays over, whatever becomes of the clock
    return left;
}

void TimeLeft::set(double seconds) const {
    Settings::shared().setFloat(secondsKey_, float(std::min(seconds, longest)));
    storeMoment(dateKey_);
}

}  // namespace engine
