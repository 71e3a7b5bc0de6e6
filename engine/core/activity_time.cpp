#include "engine/core/activity_time.h"

#include <algorithm>
#include <ctime>
#include <limits>

#include "engine/core/player.h"
#include "platform/base/text.h"

namespace engine {

using namespace platform;

namespace {

// 1970 began in UTC at this time of the device.
DateTime epoch() {
    const time_t start = 0;
    tm parts{};
    localtime_r(&start, &parts);
    return DateTime::of(1970, 1, 1).addSeconds(double(parts.tm_gmtoff));
}

constexpr int64_t ticksPerMillisecond = DateTime::perSecond / 1000;

bool isNone(std::string_view date) { return date.empty() || date == "0"; }

DateTime dateOf(std::string_view text) {
    DateTime date;
    DateTime::parse(text, date);
    return date;
}

// Dates far ahead stand for "without end" and mustn't wrap around.
int wholeSeconds(int64_t milliseconds) {
    return int(std::clamp<int64_t>(milliseconds / 1000, 0, std::numeric_limits<int>::max()));
}

}  // namespace

int64_t stampOf(DateTime t) { return (t.ticks - epoch().ticks) / ticksPerMillisecond; }

DateTime dateOfStamp(std::string_view timeStamp) {
    const auto stamp = parseInt(timeStamp);
    const int64_t first = stampOf({}), last = stampOf(DateTime::of(9999, 12, 31));
    if (!stamp || *stamp < first || *stamp > last) return {};
    return {epoch().ticks + *stamp * ticksPerMillisecond};
}

bool isInTime(std::string_view starttime, std::string_view endtime) {
    if (isNone(starttime) || isNone(endtime)) return true;
    const DateTime now = Clock::shared().local();
    return dateOf(starttime) <= now && now <= dateOf(endtime);
}

int64_t millisecondsUntil(std::string_view endtime) {
    if (isNone(endtime)) return 0;
    const int64_t left = dateOf(endtime).ticks - Clock::shared().local().ticks;
    return std::max<int64_t>(left / ticksPerMillisecond, 0);
}

int secondsUntil(std::string_view endtime) { return wholeSeconds(millisecondsUntil(endtime)); }

bool isWithinDays(std::string_view starttime, int endtime) {
    const DateTime first = Player::instance().registerDate();
    if (first == DateTime{} || (!isNone(starttime) && dateOf(starttime) > first)) return false;
    return Clock::shared().local() <= first.addSeconds(endtime);
}

int secondsUntilDay(int endtime) {
    const DateTime first = Player::instance().registerDate();
    if (first == DateTime{}) return 0;
    const int64_t left = first.addSeconds(endtime).ticks - Clock::shared().local().ticks;
    return wholeSeconds(left / ticksPerMillisecond);
}

}  // namespace engine
