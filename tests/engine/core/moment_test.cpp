#include "engine/core/moment.h"

#include <gtest/gtest.h>

using engine::Moment;
using platform::DateTime;

namespace {

DateTime at(std::string_view text) {
    DateTime date;
    EXPECT_TRUE(DateTime::parse(text, date)) << text;
    return date;
}

}  // namespace

TEST(Moments, HoldWhateverTheClockShows) {
    struct Look {
        const char* clock;
        int minutes;  // that have passed since
    };
    const struct {
        const char* what;
        std::vector<Look> looks;
    } cases[] = {
        {"right", {{"2027/01/15 09:00:00", 0}, {"2027/01/15 10:00:00", 60}}},
        {"behind once",
         {{"2027/01/15 07:20:00", 0}, {"2027/01/15 07:30:00", 10}, {"2027/01/15 09:05:00", 5}}},
        {"behind by more and more, and right step by step",
         {{"2027/01/15 07:20:00", 0},
          {"2027/01/15 05:00:00", 0},
          {"2027/01/15 07:30:00", 10},
          {"2027/01/15 09:05:00", 5}}},
        {"behind twice",
         {{"2027/01/15 06:00:00", 0},
          {"2027/01/15 09:05:00", 5},
          {"2027/01/15 08:00:00", 0},
          {"2027/01/15 09:10:00", 10}}},
        {"ahead when it began", {{"2026/03/01 12:00:00", 0}, {"2026/03/01 14:00:00", 120}}},
        {"ahead for a while", {{"2028/01/15 09:00:00", 365 * 24 * 60}, {"2027/01/15 09:07:00", 7}}},
    };
    for (const auto& c : cases) {
        Moment moment = at("2027/01/15 09:00:00");
        for (const Look& look : c.looks) {
            moment.notice(at(look.clock));
            moment = Moment::parse(moment.text());  // stored
            EXPECT_EQ(at(look.clock).secondsSince(moment.since(at(look.clock))), look.minutes * 60)
                << c.what << ", " << look.clock;
        }
    }
}
