#include "engine/core/time_left.h"

#include <algorithm>

#include "platform/base/clock.h"
#include "platform/storage/settings.h"

namespace engine {

using namespace platform;

namespace {

constexpr double longest = 1e9;  // seconds; more than anybody will play, and a whole number can hold it

DateTime dateOf(const std::string& key) {
    DateTime date;
    DateTime::parse(Settings::shared().getText(key), date);
    return date;
}

}  // namespace

double TimeLeft::seconds() const {
    const DateTime date = dateOf(dateKey_), now = Clock::shared().local();
    const bool counted = Settings::shared().has(secondsKey_);
    const double left = counted ? std::min<double>(Settings::shared().getFloat(secondsKey_), longest)
                                : date.secondsSince(now);
    if (left <= 0) return 0;
    if (date.ticks && date <= now) return std::max(left - now.secondsSince(date), 0.0);
    set(left);
    return left;
}

void TimeLeft::set(double seconds) const {
    Settings::shared().setFloat(secondsKey_, float(std::min(seconds, longest)));
    Settings::shared().setText(dateKey_, Clock::shared().local().text());
}

}  // namespace engine
