// Whether something that lasts for a time is on, and how long still: live events between two dates, offers
// for the first days of a player. Dates are texts as in tables, "yyyy/MM/dd HH:mm:ss" in the device's time;
// an empty one or "0" is none.
#pragma once

#include <cstdint>
#include <string_view>

#include "platform/base/clock.h"

namespace engine {

// Milliseconds since 1970 began in UTC, of a date in the device's time, and back. A text that is no such
// number gives the year 1.
int64_t stampOf(platform::DateTime t);
platform::DateTime dateOfStamp(std::string_view timeStamp);

// Always, when one of the dates is none.
bool isInTime(std::string_view starttime, std::string_view endtime);
int64_t millisecondsUntil(std::string_view endtime);  // milliseconds left; 0 without a date
int secondsUntil(std::string_view endtime);           // whole seconds

// For as many seconds from the player's first day on; never before it, nor for players who began before
// `starttime`.
bool isWithinDays(std::string_view starttime, int endtime);
int secondsUntilDay(int endtime);

}  // namespace engine
