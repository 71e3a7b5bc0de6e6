#include "platform/base/random.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <climits>

using namespace platform;

TEST(Random, SameSeedSameNumbers) {
    Random a(5), b(5), c(6);
    const uint32_t first = a.next();
    EXPECT_EQ(first, b.next());
    EXPECT_NE(first, c.next());
    a.reseed(5);
    EXPECT_EQ(a.next(), first);
}

TEST(Random, PicksByWeight) {
    Random random(1);
    const std::vector<int> weights = {0, 10, 0, 30};
    int counts[4] = {};
    for (int i = 0; i < 40000; ++i) ++counts[random.pick(weights)];
    EXPECT_EQ(counts[0] + counts[2], 0);
    EXPECT_NEAR(counts[1], 10000, 300);
    EXPECT_EQ(random.pick(std::vector<int>{0, 0}), -1);
    EXPECT_EQ(random.pick({}), -1);
}

TEST(Random, WholeNumbersFillTheirRangeEvenly) {
    Random random(1);
    int counts[7] = {};
    for (int i = 0; i < 70000; ++i) {
        const int value = random.range(-3, 4);
        ASSERT_TRUE(value >= -3 && value < 4);
        ++counts[value + 3];
    }
    for (int count : counts) EXPECT_NEAR(count, 10000, 500);
    EXPECT_EQ(random.range(5, 5), 5);
    EXPECT_EQ(random.range(5, -5), 5);
    int lowest = 0, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        const int value = random.range(INT_MIN, INT_MAX);
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    EXPECT_LT(lowest, -2000000000);
    EXPECT_GT(highest, 2000000000);
}

TEST(Random, FractionsStayInTheirRange) {
    Random random(1);
    double sum = 0;
    for (int i = 0; i < 10000; ++i) {
        const float value = random.range(0.1f, 0.3f);
        ASSERT_TRUE(value >= 0.1f && value <= 0.3f);
        sum += value;
    }
    EXPECT_NEAR(sum / 10000, 0.2, 0.005);
}

TEST(Random, PicksByWeightAlsoWhereTheyAreVeryLarge) {
    Random random(1);
    int counts[3] = {};
    for (int i = 0; i < 4000; ++i) ++counts[random.pick(std::array{1, 0, 3})];
    EXPECT_NEAR(counts[0], 1000, 100);
    EXPECT_EQ(counts[1], 0);
    EXPECT_EQ(random.pick(std::array{0, 0}), -1);
    for (int i = 0; i < 100; ++i) EXPECT_GE(random.pick(std::array{INT_MAX, INT_MAX}), 0);
}

TEST(Random, ShuffleReachesEveryOrderAlike) {
    Random random(1);
    std::map<std::vector<int>, int> orders;
    for (int i = 0; i < 6000; ++i) {
        std::vector<int> list = {1, 2, 3};
        random.shuffle(list);
        ++orders[list];
    }
    ASSERT_EQ(orders.size(), 6u);
    for (const auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 150);
}
