#include "tools/autoplay/auto_test_ids.h"

#include <gtest/gtest.h>

using Ids = std::vector<int>;

TEST(AutoTestIds, FollowFromBothEnds) {
    const Ids list{3, 5, 10, 20};
    const struct {
        int start, end;
        bool limit;
        int times;
        Ids ids;
    } cases[] = {
        {3, 5, true, 2, {3, 5, 3, 5}}, {3, 5, false, 2, {3, 4, 5, 3, 4, 5}},
        {-1, 10, false, 1, {3, 5}},    {-1, 7, false, 1, list},
        {10, -1, false, 1, {10, 20}},  {7, -1, false, 1, {}},
        {-1, -1, false, 1, list},      {3, 5, false, 0, {}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(tools::levelsToTest(each.start, each.end, list, each.limit, each.times), each.ids)
            << each.start << " to " << each.end;

    const std::vector<Ids> pools{{1}, {7, 8}};
    EXPECT_EQ(tools::levelsToTest(1, 3, pools, 1), (Ids{1, 7, 8, 7, 8}));
    EXPECT_EQ(tools::levelsToTest(1, -1, pools, 1), Ids{});
    EXPECT_EQ(tools::levelsToTest(0, 2, pools, 1), Ids{});
}
