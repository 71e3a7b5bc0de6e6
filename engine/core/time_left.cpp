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
    if (!Settings::shared().has(secondsKey_)) return std::max(date.secondsSince(now), 0.0);
    const double left = std::min<double>(Settings::shared().getFloat(secondsKey_), longest);
    if (left <= 0 || !date.ticks) return std::max(left, 0.0);
    return std::max(left - std::max(now.secondsSince(date), 0.0), 0.0);
}

void TimeLeft::set(double seconds) {
    Settings::shared().setFloat(secondsKey_, float(std::min(seconds, longest)));
    Settings::shared().setText(dateKey_, Clock::shared().local().text());
}

void TimeLeft::update() {
    const DateTime date = dateOf(dateKey_);
    if (date > Clock::shared().local() || (!date.ticks && seconds() > 0)) set(seconds());
}

}  // namespace engine
