#include "engine/core/activity_time.h"

#include <cstdlib>
#include <limits>

#include "engine/core/player.h"
#include "tests/platform/temp_folder.h"
#include "tests/platform/world_fixture.h"

using namespace engine;
using platform::DateTime;

// It is noon of the first of January 2024.
class ActivityTime : public WorldTest {
    TempFolder folder;
};

TEST_F(ActivityTime, StampsCountFromTheDevicesTime) {
    setenv("TZ", "XST-9", 1);  // nine hours ahead of UTC
    tzset();
    EXPECT_EQ(stampOf(DateTime::of(1970, 1, 1, 9, 0, 1)), 1000);
    EXPECT_EQ(dateOfStamp("1000"), DateTime::of(1970, 1, 1, 9, 0, 1));
    unsetenv("TZ");
    tzset();
    for (const char* bad : {"", "soon", "9223372036854775807"}) EXPECT_EQ(dateOfStamp(bad), DateTime{});
}

TEST_F(ActivityTime, BetweenTwoDates) {
    const struct {
        const char *start, *end;
        bool in;
        int left;
    } cases[] = {
        {"2024/01/01 12:00:00", "2024/01/01 12:00:00", true, 0},
        {"2023/12/31", "2024/01/01 12:01:30", true, 90},
        {"2024/01/01 12:00:01", "2024/01/02", false, 43200},
        {"2023/12/01", "2024/01/01 11:59:59", false, 0},
        {"0", "2023/01/01", true, 0},
        {"2025/01/01", "", true, 0},
        {"2023/01/01", "never", false, 0},
        {"2023/01/01", "2199/01/01", true, std::numeric_limits<int>::max()},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.end);
        EXPECT_EQ(isInTime(each.start, each.end), each.in);
        EXPECT_EQ(secondsUntil(each.end), each.left);
    }
}

TEST_F(ActivityTime, FromThePlayersFirstDayOn) {
    EXPECT_FALSE(isWithinDays("0", 100));
    EXPECT_EQ(secondsUntilDay(100), 0);

    Player::instance().setHasPlayed(1);
    platform::Clock::shared().moveWallClock(60);
    EXPECT_TRUE(isWithinDays("0", 60));
    EXPECT_FALSE(isWithinDays("0", 59));
    EXPECT_TRUE(isWithinDays("2024/01/01 12:00:00", 100));
    EXPECT_FALSE(isWithinDays("2024/01/01 12:00:30", 100));
    EXPECT_EQ(secondsUntilDay(100), 40);
    EXPECT_EQ(secondsUntilDay(10), 0);
}
