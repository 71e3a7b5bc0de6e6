#include "game/live/event_period.h"

#include <algorithm>
#include <array>

#include "platform/base/text.h"
#include "platform/base/to_int.h"

namespace game::EventPeriod {

using platform::parseInt;
using platform::split;

namespace {

// Of FeatureInfo::timeType; schemas/Switch.fbs tells what each reads.
enum TimeType {
    always = 0,
    timeFromReg = 1,
    fromWeekday = 2,
    startEnd = 3,
    loginStart = 4,
    fromWeekdays = 5,
    loop = 6,
    levelInterval = 7,
    maxLevelComplete = 8,
    weekdays = 9,
    weekdayGroups = 10,
    atCertainLevels = 11,
    weekdaysOdd = 12,
    weekdaysEven = 13,
    weekdaysOddWithServer = 14,
};

constexpr int daysAWeek = 7, hoursAWeek = 24 * daysAWeek;
constexpr double hour = 3600, day = 24 * hour;

int seconds(double left) { return std::max(platform::toInt(left), over); }

// Monday 1 to Sunday 7.
int weekdayOf(DateTime date) { return date.dayOfWeek() == 0 ? daysAWeek : date.dayOfWeek(); }

int timeFor(DateTime start, double hours, DateTime now) {
    return now < start ? over : seconds(start.addSeconds(hours * hour).secondsSince(now));
}

int untilEndOf(int weekday, DateTime now) {
    return seconds(now.date().addSeconds((weekday - weekdayOf(now) + 1) * day - 1).secondsSince(now));
}

struct Days {
    int first = 0, last = 0;  // 0 when there are none
    std::array<bool, daysAWeek + 1> open{};
};
Days daysOf(std::string_view list) {
    Days days;
    for (std::string_view word : split(list, ',')) {
        const int number = int(std::clamp<int64_t>(parseInt(word).value_or(0), 0, daysAWeek + 1));
        if (number < 1 || number > daysAWeek) continue;
        days.open[size_t(number)] = true;
        days.first = days.first == 0 ? number : std::min(days.first, number);
        days.last = std::max(days.last, number);
    }
    return days;
}

// From the start of the last group that has begun this week to the next end of one; days between two groups
// count to both.
Days groupsAround(std::string_view groups, int today) {
    Days around;
    for (std::string_view group : split(groups, '|')) {
        const Days days = daysOf(group);
        if (days.first == 0) continue;
        if (days.first <= today) around.first = std::max(around.first, days.first);
        if (days.last >= today) around.last = around.last == 0 ? days.last : std::min(around.last, days.last);
    }
    return around;
}

int timeOn(const Days& days, DateTime now) {
    const int today = weekdayOf(now);
    const bool open = days.first != 0 && days.first <= today && today <= days.last;
    return open ? untilEndOf(days.last, now) : over;
}

// Sunday 0 to Saturday 6, as a single weekday stands in the table.
std::optional<int> singleWeekday(const FeatureInfo& row) {
    const auto number = parseInt(row.startTime);
    return number && *number >= 0 && *number < daysAWeek ? std::optional(int(*number)) : std::nullopt;
}

// Midnight of the latest day, today included, on which the weekly period begins.
DateTime weekStart(const FeatureInfo& row, DateTime now) {
    int first = 0;
    if (row.timeType == fromWeekday || row.timeType == loginStart)
        first = singleWeekday(row).value_or(0);
    else if (row.timeType == weekdayGroups)
        first = groupsAround(row.startTime, weekdayOf(now)).first;
    else
        first = std::max(daysOf(row.startTime).first, 1);
    const int passed = (now.dayOfWeek() - first + 2 * daysAWeek) % daysAWeek;
    return now.date().addSeconds(-passed * day);
}

// Weeks begin on Monday, and the first one of a year has its first day.
int weekOfYear(DateTime date) {
    const int beforeFirst = weekdayOf(DateTime::of(date.year(), 1, 1)) - 1;
    return (date.dayOfYear() - 1 + beforeFirst) / daysAWeek + 1;
}

struct Section {
    DateTime start, end;
};
bool isNone(std::string_view text) { return text.empty() || text == "0"; }
std::optional<Section> sectionOf(std::string_view start, std::string_view end) {
    if (isNone(start) || isNone(end)) return {};
    Section section;  // what can't be read has long begun, and is long over
    DateTime::parse(start, section.start);
    DateTime::parse(end, section.end);
    return section;
}

int hoursAtLevels(const FeatureInfo& row) {
    return int(std::clamp<int64_t>(parseInt(row.startTime).value_or(0), 0, std::numeric_limits<int>::max()));
}

bool isWeekly(int timeType) {
    constexpr std::array weekly{fromWeekday,  fromWeekdays,         weekdays, weekdayGroups, weekdaysOdd,
                                weekdaysEven, weekdaysOddWithServer};
    return std::ranges::find(weekly, timeType) != weekly.end();
}

}  // namespace

int timeLeft(const FeatureInfo& row, const Times& times, DateTime now) {
    const bool allWeek = row.duration > hoursAWeek;
    switch (row.timeType) {
        case always:
        case maxLevelComplete:
            return noEnd;
        case timeFromReg:
            if (!times.registered) return over;
            return timeFor(times.registered->addSeconds(row.daysAfterFirst * day), row.duration, now);
        case fromWeekday:
            if (allWeek) return noEnd;
            return singleWeekday(row) ? timeFor(weekStart(row, now), row.duration, now) : over;
        case startEnd: {
            const auto section = sectionOf(row.startTime, row.endTime);
            if (!section) return noEnd;
            return now < section->start ? over : seconds(section->end.secondsSince(now));
        }
        case loginStart:
            return allWeek ? noEnd : timeFor(times.began.since(now), row.duration, now);
        case fromWeekdays:
            if (allWeek) return noEnd;
            return times.began.isKnown() ? timeFor(times.began.since(now), row.duration, now) : over;
        case loop:
            return timeFor(times.began.since(now), row.duration, now);
        case levelInterval:
        case atCertainLevels: {
            const int hours = hoursAtLevels(row);
            return hours > 0 ? timeFor(times.began.since(now), hours, now) : noEnd;
        }
        case weekdays:
        case weekdaysOdd:
        case weekdaysEven:
        case weekdaysOddWithServer:
            return timeOn(daysOf(row.startTime), now);
        case weekdayGroups:
            return timeOn(groupsAround(row.startTime, weekdayOf(now)), now);
        default:
            return over;
    }
}

bool isInTime(const FeatureInfo& row, const Times& times, DateTime now, bool server) {
    const bool odd = weekOfYear(now) % 2 == 1;
    if (row.timeType == (odd ? weekdaysEven : weekdaysOdd)) return false;
    if (row.timeType == weekdaysOddWithServer && server && !odd) return false;
    return timeLeft(row, times, now) != over;
}

Next next(const FeatureInfo& row, const Times& times, const Record& record, DateTime now) {
    Next result{.begins = false, .times = times};
    engine::Moment &began = result.times.began, &week = result.times.week;
    began.notice(now);
    const auto isNewWeek = [&] {
        const DateTime start = weekStart(row, now);
        week.notice(start);
        if (week.isKnown() && week.since(start) == start) return false;
        week = start;
        return true;
    };
    if (isWeekly(row.timeType)) {
        // What begins on certain days waits for one of them.
        const bool today = row.timeType != fromWeekdays || daysOf(row.startTime).open[size_t(weekdayOf(now))];
        result.begins = today && isNewWeek();
    } else if (row.timeType == loginStart) {
        // One that still runs goes on, for the whole week.
        const bool runs = began.isKnown() && timeLeft(row, times, now) != over && !record.complete;
        result.begins = isNewWeek() && !runs;
    } else if (const auto section = sectionOf(row.startTime, row.endTime);
               row.timeType == startEnd && section) {
        const auto holds = [&](DateTime date) { return section->start <= date && date < section->end; };
        const bool inside = holds(now), wasInside = std::ranges::any_of(began.dates, holds);
        if (inside && !wasInside) began = now;
        result.begins = inside ? !wasInside && record.used : now >= section->end && record.waiting > 0;
    } else if (row.timeType == loop) {
        const double period = (hoursAtLevels(row) + double(row.duration)) * hour;
        if (!began.isKnown()) began = now;
        result.begins = now.secondsSince(began.since(now)) >= period;
    } else if ((row.timeType == levelInterval || row.timeType == atCertainLevels) && !began.isKnown()) {
        began = now;
    }
    if (record.due && row.timeType >= fromWeekday && row.timeType <= weekdaysOddWithServer)
        result.begins = true;
    if (result.begins) began = now;
    return result;
}

bool passedStep(const FeatureInfo& row, int last, int level) {
    if (level < row.minLevel || row.duration <= 0) return false;
    const int steps = (last - row.minLevel) / row.duration + 1;
    return level >= row.minLevel + int64_t(row.duration) * steps;
}

std::optional<int> stepOf(const std::vector<int>& steps, int level) {
    std::optional<int> reached;
    for (int step : steps)
        if (step <= level) reached = std::max(reached.value_or(step), step);
    return reached;
}

std::string_view secondName(const FeatureInfo& row, DateTime now) {
    const auto section = sectionOf(row.otherNameStart, row.otherNameEnd);
    const bool holds = section && !isNone(row.otherName) && section->start <= now && now < section->end;
    return holds ? std::string_view(row.otherName) : "";
}

std::optional<int> weekdayGroup(std::string_view groups, DateTime now) {
    int index = 0;
    for (std::string_view group : split(groups, '|')) {
        if (group.empty()) continue;
        if (daysOf(group).open[size_t(weekdayOf(now))]) return index;
        ++index;
    }
    return {};
}

}  // namespace game::EventPeriod
