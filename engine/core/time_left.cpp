#include "engine/core/time_left.h"

#include <algorithm>

#include "platform/base/clock.h"
#include "platform/storage/settings.h"

namespace engine {

using namespace platform;

namespace {

DateTime dateOf(const std::string& key) {
    DateTime date;
    DateTime::parse(Settings::shared().getText(key), date);
    return date;
}

}  // namespace

double TimeLeft::seconds() const {
    const DateTime date = dateOf(dateKey_), now = Clock::shared().local();
    if (!Settings::shared().has(secondsKey_)) return std::max(date.secondsSince(now), 0.0);
    const double left = Settings::shared().getFloat(secondsKey_);
    if (left <= 0 || !date.ticks) return std::max(left, 0.0);
    return std::max(left - std::max(now.secondsSince(date), 0.0), 0.0);
}

void TimeLeft::set(double seconds) {
    Settings::shared().setFloat(secondsKey_, float(seconds));
    Settings::shared().setText(dateKey_, Clock::shared().local().text());
}

void TimeLeft::update() {
    const DateTime date = dateOf(dateKey_);
    if (date > Clock::shared().local() || (!date.ticks && seconds() > 0)) set(seconds());
}

}  // namespace engine
