// When live events are open, and when they begin anew. The first of January 2024 is a Monday.
#include "game/live/event_period.h"

#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "game/live/event_times.h"

using namespace game;
using namespace game::EventPeriod;
using platform::DateTime;

namespace {

constexpr int hour = 3600, day = 24 * hour;

DateTime at(std::string_view text) {
    DateTime date;
    EXPECT_TRUE(DateTime::parse(text, date)) << text;
    return date;
}
std::optional<DateTime> maybe(std::string_view text) {
    return text.empty() ? std::nullopt : std::optional(at(text));
}
engine::Moment moment(std::string_view text) { return text.empty() ? engine::Moment() : at(text); }

FeatureInfo row(int type, std::string start = "", int duration = 0, std::string end = "",
                int registerTime = 0) {
    FeatureInfo info{};
    info.isOn = 1;
    info.timeType = type;
    info.startTime = std::move(start);
    info.endTime = std::move(end);
    info.duration = duration;
    info.daysAfterFirst = registerTime;
    return info;
}

}  // namespace

TEST(EventPeriods, LeaveTheTimeThatTheTableSays) {
    const struct {
        const char* what;
        FeatureInfo row;
        const char* now;
        int left;
        const char *registered = "", *began = "";
    } cases[] = {
        {"always", row(0), "2024/01/02", noEnd},
        {"before its day after the first one", row(1, "", 24, "", 3), "2024/01/03 23:59:59", over,
         "2024/01/01"},
        {"on its day after the first one", row(1, "", 24, "", 3), "2024/01/04 01:00:00", 23 * hour,
         "2024/01/01"},
        {"after it", row(1, "", 24, "", 3), "2024/01/05 00:00:01", over, "2024/01/01"},
        {"without a first day", row(1, "", 24, "", 3), "2024/01/04", over},
        {"Monday for two days", row(2, "1", 48), "2024/01/02 12:00:00", 12 * hour},
        {"Wednesday after those", row(2, "1", 48), "2024/01/03 00:00:01", over},
        {"longer than a week", row(2, "1", 200), "2024/01/03", noEnd},
        {"no such weekday", row(2, "7", 48), "2024/01/07", over},
        {"between two dates", row(3, "2024/01/01", 0, "2024/01/03"), "2024/01/02", day},
        {"before them", row(3, "2024/01/01", 0, "2024/01/03"), "2023/12/31", over},
        {"after them", row(3, "2024/01/01", 0, "2024/01/03"), "2024/01/03 00:00:01", over},
        {"without an end", row(3, "2024/01/01", 0, "0"), "2030/01/01", noEnd},
        {"from when it began for the player", row(4, "1", 48), "2024/01/03", day, "", "2024/01/02"},
        {"not begun on its days yet", row(5, "1,3", 48), "2024/01/02", over},
        {"with a pause, running", row(6, "24", 72), "2024/01/03", day, "", "2024/01/01"},
        {"with a pause, in it", row(6, "24", 72), "2024/01/04 01:00:00", over, "", "2024/01/01"},
        {"begun in the future", row(6, "24", 72), "2024/01/03", 3 * day, "", "2025/01/01"},
        {"at certain levels without hours", row(7, "", 30), "2024/01/02", noEnd},
        {"at certain levels for hours", row(7, "48", 30), "2024/01/02", day, "", "2024/01/01"},
        {"between the first and the last of its weekdays", row(9, "5,1,3"), "2024/01/02", 4 * day - 1},
        {"after the last one", row(9, "1,3,5"), "2024/01/06", over},
        {"no weekdays", row(9), "2024/01/06", over},
        {"until its group of weekdays ends", row(10, "1,2,3|4,5,6,7"), "2024/01/03 23:00:00", hour - 1},
        {"after all groups", row(10, "1,2|3,4"), "2024/01/05", over},
        {"unknown", row(15), "2024/01/06", over},
    };
    for (const auto& c : cases)
        EXPECT_EQ(timeLeft(c.row, {.registered = maybe(c.registered), .began = moment(c.began)}, at(c.now)),
                  c.left)
            << c.what;
}

TEST(EventPeriods, KeepToOddOrEvenWeeks) {
    for (const auto& [date, odd] : {std::pair("2024/01/07", true), std::pair("2024/01/08", false),
                                    std::pair("2023/01/01", true), std::pair("2023/01/02", false)}) {
        for (const bool server : {true, false}) {
            EXPECT_EQ(isInTime(row(12, "1,7"), {}, at(date), server), odd) << date;
            EXPECT_EQ(isInTime(row(13, "1,7"), {}, at(date), server), !odd) << date;
            EXPECT_EQ(isInTime(row(14, "1,7"), {}, at(date), server), odd || !server) << date;
        }
    }
}

// A player who opens the map at each of the dates, with what his record says then.
TEST(EventPeriods, BeginAnewOnceEach) {
    struct Visit {
        const char* date;
        bool begins;
        Record record = {};
    };
    const struct {
        const char* what;
        FeatureInfo row;
        std::vector<Visit> visits;
    } cases[] = {
        {"weekdays",
         row(9, "1,2,3"),
         {{"2024/01/01 08:00:00", true},
          {"2024/01/01 09:00:00", false},
          {"2024/01/07", false},
          {"2024/01/08", true},
          {"2024/01/25", true},
          {"2024/01/28", false}}},
        {"weekdays, and a clock that is set back",
         row(9, "1,2,3"),
         {{"2024/01/08 08:00:00", true},
          {"2024/01/07 09:00:00", false},
          {"2024/01/08 09:00:00", false},
          {"2023/06/05", false},
          {"2024/01/08", false},
          {"2024/01/15", true}}},
        {"weekdays, and a clock that had run ahead",
         row(9, "1,2,3"),
         {{"2027/01/04", true}, {"2024/01/08", false}, {"2024/01/15", true}, {"2024/01/22", true}}},
        {"for some time from certain weekdays on",
         row(5, "3", 24),
         {{"2024/01/02", false},
          {"2024/01/03", true},
          {"2024/01/04", false},
          {"2024/01/09", false},
          {"2024/01/10", true}}},
        {"still running when the week ends",
         row(4, "1", 120),
         {{"2024/01/05", true}, {"2024/01/08", false}, {"2024/01/12", false}, {"2024/01/15", true}}},
        {"complete when the week ends",
         row(4, "1", 120),
         {{"2024/01/05", true}, {"2024/01/08", true, {.complete = true}}}},
        {"with a pause",
         row(6, "24", 72),
         {{"2024/01/01", false},
          {"2024/01/04 23:59:59", false},
          {"2024/01/05", true},
          {"2024/01/08", false}}},
        {"with a pause, and a clock that is set back",
         row(6, "24", 72),
         {{"2024/01/01", false}, {"2023/06/01", false}, {"2024/01/02", false}, {"2024/01/05", true}}},
        {"with a pause, and a clock that had run ahead",
         row(6, "24", 72),
         {{"2027/01/01", false}, {"2024/01/01", false}, {"2024/01/04", false}, {"2024/01/05", true}}},
        {"between two dates, and a clock that is set back",
         row(3, "2024/01/02", 0, "2024/01/04"),
         {{"2024/01/03", false},
          {"2023/06/01", false, {.waiting = 2, .used = true}},
          {"2024/01/02", false, {.waiting = 2, .used = true}},
          {"2024/01/03", false, {.waiting = 2, .used = true}}}},
        {"between two dates, with prizes left at the end",
         row(3, "2024/01/02", 0, "2024/01/04"),
         {{"2024/01/01", false},
          {"2024/01/02", false},
          {"2024/01/03", false, {.waiting = 2, .used = true}},
          {"2024/01/05", true, {.waiting = 2, .used = true}},
          {"2024/01/06", false}}},
        {"at certain levels", row(7, "", 30), {{"2024/01/01", false}, {"2024/01/02", true, {.due = true}}}},
        {"always", row(0), {{"2024/01/01", false, {.waiting = 1, .used = true, .due = true}}}},
    };
    for (const auto& c : cases) {
        Times times;
        for (const Visit& visit : c.visits) {
            const Next now = next(c.row, times, visit.record, at(visit.date));
            EXPECT_EQ(now.begins, visit.begins) << c.what << ", " << visit.date;
            times = now.times;
        }
    }
}

// Who had taken every prize finds nothing of them when the dates in the table are others.
TEST(EventPeriods, LeaveNothingToTheNextDates) {
    const Record used{.used = true};
    const Times times = next(row(3, "2024/01/02", 0, "2024/01/04"), {}, {}, at("2024/01/03")).times;
    EXPECT_FALSE(next(row(3, "2024/01/02", 0, "2024/01/04"), times, used, at("2024/01/05")).begins);
    const FeatureInfo later = row(3, "2024/02/02", 0, "2024/02/04");
    const Next now = next(later, times, used, at("2024/02/03"));
    EXPECT_TRUE(now.begins);
    EXPECT_FALSE(next(later, now.times, used, at("2024/02/03 12:00:00")).begins);
}

TEST(EventPeriods, ComeWithLevels) {
    FeatureInfo bank = row(7, "", 30);
    bank.minLevel = 20;
    for (const auto& [last, level, passed] : {std::tuple(35, 49, false), std::tuple(35, 50, true),
                                              std::tuple(50, 79, false), std::tuple(35, 10, false)})
        EXPECT_EQ(passedStep(bank, last, level), passed) << last << " " << level;
    for (const auto& [level, step] :
         {std::pair(19, 0), std::pair(49, 20), std::pair(50, 50), std::pair(120, 100)})
        EXPECT_EQ(stepOf({20, 50, 100}, level).value_or(0), step) << level;
    EXPECT_EQ(weekdayGroup("1,2,3|4,5,6,7", at("2024/01/03")), 0);
    EXPECT_EQ(weekdayGroup("1,2,3|4,5,6,7", at("2024/01/04")), 1);
    EXPECT_EQ(weekdayGroup("1,2,3", at("2024/01/04")), std::nullopt);
}

TEST(EventPeriods, AreStoredAsAText) {
    const std::vector<EventTimes::Week> weeks = {{EventTimes::Feature::snailRacing, at("2024/01/01")},
                                                 {EventTimes::Feature::season, at("2024/01/08")}};
    const std::string text = EventTimes::textOf(weeks);
    EXPECT_EQ(EventTimes::weeksOf(text), weeks);
    EXPECT_EQ(EventTimes::weeksOf("9|1,2,3|x,5||" + text), weeks);
}

TEST(EventPeriods, HaveASecondNameForAWhile) {
    const struct {
        const char *name, *start, *end, *now, *shown;
    } cases[] = {
        {"WINTER", "2026/12/12", "2027/01/07", "2026/12/12", "WINTER"},
        {"WINTER", "2026/12/12", "2027/01/07", "2027/01/07", ""},
        {"WINTER", "2026/12/12", "2027/01/07", "2026/12/11 23:59:59", ""},
        {"WINTER", "0", "2027/01/07", "2026/12/24", ""},
        {"", "2026/12/12", "2027/01/07", "2026/12/24", ""},
    };
    for (const auto& c : cases) {
        FeatureInfo info = row(0);
        info.otherName = c.name;
        info.otherNameStart = c.start;
        info.otherNameEnd = c.end;
        EXPECT_EQ(secondName(info, at(c.now)), c.shown) << c.now;
    }
}
