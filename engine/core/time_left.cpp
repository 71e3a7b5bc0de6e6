#include "engine/core/time_left.h"

#include <algorithm>

#include "engine/core/stored_moment.h"
#include "platform/storage/latest_date.h"
#include "platform/storage/settings.h"

namespace engine {

namespace {

constexpr double longest = 1e9;  // seconds; more than anybody will play, and a whole number can hold it

}  // namespace

double TimeLeft::seconds() const {
    const Settings& settings = Settings::shared();
    const DateTime now = Clock::shared().utc();
    if (!settings.has(secondsKey_)) {
        const double left = endKey_.empty() ? 0 : storedMoment(endKey_).date().secondsSince(now);
        if (left > 0) set(left);
        return std::clamp(left, 0.0, longest);
    }
    const double counted = std::min<double>(settings.getFloat(secondsKey_), longest);
    if (counted <= 0) return 0;
    const Moment stored = storedMoment(momentKey_);
    Moment moment = stored.isKnown() ? stored : now;
    moment.notice(now);
    if (moment != stored) storeMoment(momentKey_, moment);
    const double left = std::max(counted - now.secondsSince(moment.since(now)), 0.0);
    if (left == 0) set(0);
    return left;
}

// What is given while the clock is behind is there, too, when it is right again.
void TimeLeft::set(double seconds) const {
    Settings& settings = Settings::shared();
    const DateTime now = Clock::shared().utc();
    DateTime latest = now;
    DateTime::parse(settings.getText(latestDate), latest);
    Moment moment = std::max(latest, now);
    moment.notice(now);
    settings.setFloat(secondsKey_, float(std::min(seconds, longest)));
    storeMoment(momentKey_, moment);
}

}  // namespace engine
