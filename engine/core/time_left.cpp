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
    const double left = Settings::shared().getFloat(secondsKey_);
    if (left <= 0) return 0;
    return std::max(left - std::max(Clock::shared().local().secondsSince(dateOf(dateKey_)), 0.0), 0.0);
}

void TimeLeft::set(double seconds) {
    Settings::shared().setFloat(secondsKey_, float(seconds));
    Settings::shared().setText(dateKey_, Clock::shared().local().text());
}

void TimeLeft::update() {
    if (dateOf(dateKey_) > Clock::shared().local()) set(seconds());
}

}  // namespace engine
