#include "platform/base/clock.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace platform;

TEST(Frames, AWaitLastsTheFewestFramesThatCoverIt) {
    double sum = 0;
    for (int i = 0; i < 6; ++i) sum += frameTime;
    const std::pair<double, int> cases[] = {{-1, 1},           {0, 1},        {0.001, 1},  {0.1, 6},
                                            {double(0.1f), 6}, {sum, 6},      {0.1001, 6}, {0.102, 7},
                                            {1.0 / 60, 1},     {3600, 216000}};
    for (const auto& [seconds, frames] : cases) EXPECT_EQ(framesFor(seconds), frames) << seconds;
    EXPECT_TRUE(reached(sum, 0.1));
    EXPECT_FALSE(reached(sum - frameTime, 0.1));
}

TEST(DateTime, PartsAndText) {
    const DateTime time = DateTime::of(2024, 2, 29, 23, 5, 9);
    EXPECT_EQ(time.text(), "2024/02/29 23:05:09");
    EXPECT_EQ(time.addSeconds(3600).text(), "2024/03/01 00:05:09");
    EXPECT_EQ(time.dayOfYear(), 60);
    EXPECT_EQ(time.dayOfWeek(), 4);
    EXPECT_EQ(time.date().text(), "2024/02/29 00:00:00");
    EXPECT_EQ(DateTime{}.text(), "0001/01/01 00:00:00");
    EXPECT_EQ(DateTime::of(1970, 1, 1).ticks, 621355968000000000);
    EXPECT_EQ(DateTime::of(1970, 1, 2).unixMilliseconds(), 86400000);
}

TEST(DateTime, Parse) {
    const std::pair<const char*, const char*> good[] = {{"1900/04/30 00:00:00", "1900/04/30 00:00:00"},
                                                        {"2024-2-9 7:05", "2024/02/09 07:05:00"},
                                                        {" 2024/12/31 ", "2024/12/31 00:00:00"},
                                                        {"2024-12-31T23:59:59", "2024/12/31 23:59:59"}};
    DateTime time;
    for (const auto& [text, expected] : good) {
        ASSERT_TRUE(DateTime::parse(text, time)) << text;
        EXPECT_EQ(time.text(), expected);
    }
    const DateTime before = time;
    for (const char* text : {"", "0", "2023/02/29", "2024/13/01", "0000/01/01", "2024/01/01 24:00:00",
                             "2024/01", "2024/01/01/01", "2024/01/01 7", "12:30", "2024/-1/01", "20240/1/1"})
        EXPECT_FALSE(DateTime::parse(text, time)) << text;
    EXPECT_EQ(time, before);
}

TEST(Clock, FixedWallClockFollowsTheFrames) {
    Clock clock;
    for (int i = 0; i < 30; ++i) clock.advanceFrame();
    clock.useFixed(DateTime::of(2024, 1, 1));
    for (int i = 0; i < 60; ++i) clock.advanceFrame();
    EXPECT_EQ(clock.local().text(), "2024/01/01 00:00:01");
    EXPECT_EQ(clock.utc(), clock.local());

    // A held game: no game time, but the wall clock goes on.
    for (int i = 0; i < 60; ++i) clock.advanceHeldFrame();
    EXPECT_EQ(clock.frame(), 90);
    EXPECT_EQ(clock.now(), 1.5);
    EXPECT_EQ(clock.realTime(), 2.5);
    EXPECT_EQ(clock.local().text(), "2024/01/01 00:00:02");

    clock.moveWallClock(86400);
    EXPECT_EQ(clock.local().text(), "2024/01/02 00:00:02");
    EXPECT_EQ(clock.realTime(), 2.5);
}

TEST(Clock, SystemTimeInTheSystemsZone) {
    const char* before = getenv("TZ");
    const std::string zone = before ? before : "";
    setenv("TZ", "XYZ-5:30", 1);
    tzset();
    Clock clock;
    EXPECT_NEAR(clock.local().secondsSince(clock.utc()), 5.5 * 3600, 1);
    EXPECT_NEAR(double(clock.utc().unixMilliseconds()) / 1000, double(std::time(nullptr)), 2);
    before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST(Clock, GoesOnFromWhereItWasWhileTheDeviceHasNoDate) {
    Clock clock;
    clock.useFixed(DateTime::of(2026, 5, 1, 12));
    for (const DateTime wrong : {DateTime::of(1970, 1, 1), DateTime::of(2099, 1, 1)}) {
        clock.setWallClock(wrong);
        for (int i = 0; i < 60; ++i) clock.advanceFrame();
    }
    EXPECT_EQ(clock.local().text(), "2026/05/01 12:00:02");
    clock.continueFrom(DateTime::of(2026, 5, 3));  // of an earlier run
    EXPECT_EQ(clock.local().text(), "2026/05/03 00:00:00");
    clock.setWallClock(DateTime::of(2026, 5, 2));
    clock.continueFrom(DateTime::of(2026, 5, 3));
    EXPECT_EQ(clock.local().text(), "2026/05/02 00:00:00") << "a date that may be right";

    Clock device;
    const DateTime now = device.utc();
    device.moveWallClock(-86400.0 * 365 * 50);
    EXPECT_NEAR(device.utc().secondsSince(now), 0, 2);
}
