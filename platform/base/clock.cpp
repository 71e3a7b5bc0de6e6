#include "platform/base/clock.h"

#include <time.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <limits>

#include "platform/base/text.h"
#include "platform/base/to_int.h"

namespace platform {

namespace {

constexpr double framesPerSecond = double(ticksPerSecond) / ticksPerFrame;
constexpr double frameTolerance = 0.01;

constexpr std::chrono::sys_days firstDay{std::chrono::year{1} / 1 / 1};
constexpr int64_t ticksPerDay = DateTime::perSecond * 86400;
constexpr int64_t unixStart = -int64_t(firstDay.time_since_epoch().count()) * ticksPerDay;

std::chrono::sys_days dayOf(DateTime time) { return firstDay + std::chrono::days(time.ticks / ticksPerDay); }

int secondOfDay(DateTime time) { return int(time.ticks % ticksPerDay / DateTime::perSecond); }

// The steady clock of the standard library stands still while the device sleeps.
double secondsSinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Real time is counted from the first time that anybody asks, which the program's start does.
double secondsSinceStart() {
    static const double start = secondsSinceBoot();
    return secondsSinceBoot() - start;
}

DateTime systemTime() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, DateTime::perSecond>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return {unixStart + std::chrono::duration_cast<Ticks>(now).count()};
}

}  // namespace

int framesFor(double seconds) {
    const double frames = std::ceil(seconds * framesPerSecond - frameTolerance);
    if (!(frames > 1)) return 1;
    return toInt(frames);
}

bool reached(double counter, double limit) { return counter >= limit - frameTolerance / framesPerSecond; }

DateTime DateTime::of(int year, int month, int day, int hour, int minute, int second) {
    const std::chrono::sys_days month1{std::chrono::year{year} / month / 1};
    const int64_t days = (month1 - firstDay).count() + day - 1;
    return {days * ticksPerDay + (int64_t(hour) * 3600 + int64_t(minute) * 60 + second) * perSecond};
}

bool DateTime::parse(std::string_view text, DateTime& result) {
    // Reads the numbers between the separators into `numbers`, which has three places.
    auto readParts = [](std::string_view part, std::string_view separators, int* numbers, int fewest) {
        int count = 0;
        while (true) {
            const size_t end = std::min(part.find_first_of(separators), part.size());
            const std::string_view digits = part.substr(0, end);
            if (count == 3 || digits.empty() || digits.size() > 4) return false;
            if (!std::all_of(digits.begin(), digits.end(), [](char c) { return c >= '0' && c <= '9'; }))
                return false;
            numbers[count++] = int(*parseInt(digits));
            if (end == part.size()) return count >= fewest;
            part.remove_prefix(end + 1);
        }
    };

    text = trim(text);
    const size_t space = std::min(text.find_first_of(" T"), text.size());
    int date[3] = {};
    int time[3] = {};
    if (!readParts(text.substr(0, space), "/-", date, 3)) return false;
    if (space < text.size() && !readParts(trim(text.substr(space + 1)), ":", time, 2)) return false;

    const auto [year, month, day] = date;
    const bool valid = year >= 1 && std::chrono::year_month_day(std::chrono::year{year} / month / day).ok();
    if (!valid || time[0] > 23 || time[1] > 59 || time[2] > 59) return false;
    result = of(year, month, day, time[0], time[1], time[2]);
    return true;
}

int DateTime::year() const { return int(std::chrono::year_month_day(dayOf(*this)).year()); }
int DateTime::month() const { return int(unsigned(std::chrono::year_month_day(dayOf(*this)).month())); }
int DateTime::day() const { return int(unsigned(std::chrono::year_month_day(dayOf(*this)).day())); }
int DateTime::hour() const { return secondOfDay(*this) / 3600; }
int DateTime::minute() const { return secondOfDay(*this) / 60 % 60; }
int DateTime::second() const { return secondOfDay(*this) % 60; }

int DateTime::dayOfYear() const {
    const std::chrono::sys_days today = dayOf(*this);
    return int((today - std::chrono::sys_days{std::chrono::year_month_day(today).year() / 1 / 1}).count()) +
           1;
}

int DateTime::dayOfWeek() const { return int(std::chrono::weekday(dayOf(*this)).c_encoding()); }

int64_t DateTime::unixMilliseconds() const { return (ticks - unixStart) / (perSecond / 1000); }

std::string DateTime::text() const {
    const std::chrono::year_month_day date = dayOf(*this);
    char buffer[64];
    std::snprintf(buffer, sizeof buffer, "%04d/%02u/%02u %02d:%02d:%02d", int(date.year()),
                  unsigned(date.month()), unsigned(date.day()), hour(), minute(), second());
    return buffer;
}

double Clock::realTime() const {
    return fixed_ ? double(ticks_ + heldTicks_) / ticksPerSecond : secondsSinceStart();
}

DateTime Clock::wallClock() const {
    if (!fixed_) return systemTime().addSeconds(wallOffset_);
    const int64_t passed = (ticks_ + heldTicks_) * DateTime::perSecond / ticksPerSecond;
    return DateTime{fixedStart_.ticks + passed}.addSeconds(wallOffset_);
}

// Runs that begin at a date of their own may choose one from before.
DateTime Clock::earliest() const {
    static const DateTime built = [] {
        DateTime date;
        DateTime::parse(JEWELS_BUILT, date);
        return date;
    }();
    return fixed_ ? DateTime::of(2000, 1, 1) : built;
}

bool Clock::isBelievable(DateTime wall) const {
    constexpr double longestUse = 50 * 365 * 86400.0;
    return wall >= earliest() && wall < earliest().addSeconds(longestUse);
}

DateTime Clock::utc() const {
    const DateTime wall = wallClock();
    if (isBelievable(wall)) return wall;
    return std::max(known_.addSeconds(realTime() - knownAt_), earliest());
}

DateTime Clock::local() const {
    const DateTime time = utc();
    if (fixed_) return time;
    const time_t seconds = time_t(time.unixMilliseconds() / 1000);
    tm parts{};
    localtime_r(&seconds, &parts);
    return {time.ticks + int64_t(parts.tm_gmtoff) * DateTime::perSecond};
}

void Clock::useFixed(DateTime localStart) {
    fixed_ = true;
    wallOffset_ = 0;
    fixedStart_ = {localStart.ticks - (ticks_ + heldTicks_) * DateTime::perSecond / ticksPerSecond};
    continueFrom(localStart);
}

void Clock::moveWallClock(double seconds) {
    const DateTime before = utc();
    wallOffset_ += seconds;
    continueFrom(before);
}

void Clock::setWallClock(DateTime date) {
    moveWallClock(date.secondsSince(wallClock()) - local().secondsSince(utc()));
}

void Clock::continueFrom(DateTime utc) {
    const DateTime wall = wallClock();
    known_ = isBelievable(wall) ? wall : utc;
    knownAt_ = realTime();
}

void Clock::advanceFrame() {
    ticks_ += ticksPerFrame;
    ++frame_;
}

void Clock::advanceHeldFrame() { heldTicks_ += ticksPerFrame; }

void Clock::reset() { *this = {}; }

Clock& Clock::shared() {
    static Clock clock;
    return clock;
}

}  // namespace platform
