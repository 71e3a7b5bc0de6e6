#include "engine/board/ex_value.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace ExValueUtil;
using testing::ElementsAre;
using testing::Pair;

TEST(ExValue, PacksKeyAndValue) {
    const int key = CreateKey(2, 3, 4, 1);
    EXPECT_EQ(key, 34369);
    EXPECT_EQ(MergeKeyAndValue(key, 10), 34369 * 16384 + 10);
    // From layer 8 on the packed number is negative.
    const int high = MergeKeyAndValue(CreateKey(11, 8, 19, 1), 1);
    EXPECT_LT(high, 0);
    EXPECT_EQ(GetKey(high), 184625);
    EXPECT_EQ(GetData(high), 1);
}

TEST(ExValue, WhatDoesNotFitCountsAsZero) {
    EXPECT_EQ(GetData(MergeKeyAndValue(34369, maxValue)), maxValue);
    EXPECT_EQ(GetData(MergeKeyAndValue(34369, maxValue + 1)), 0);
    EXPECT_EQ(CreateKey(2, 3, -1, 1), CreateKey(2, 3, 0, 1));
}

TEST(ExValue, ListsKeepTheirOrderAndLeaveOutMissingValues) {
    ExValueDict dict;
    dict[CreateKey(11, 8, 19, 1)] = 7;
    dict[CreateKey(2, 3, 4, 1)] = -1;
    dict[CreateKey(0, 0, 0, 2)] = 5;
    const auto read = ListToDict(DictToList(dict), 2);
    ASSERT_TRUE(read);
    EXPECT_THAT(*read, ElementsAre(Pair(CreateKey(11, 8, 19, 1), 7), Pair(CreateKey(0, 0, 0, 2), 5)));
}

TEST(ExValue, OldFilesNameTheSameCells) {
    const int old[] = {9025 * 65536 + 40000};  // layer 2, column 3, row 4, index 1
    EXPECT_THAT(ListToDict(old, 0).value(), ElementsAre(Pair(CreateKey(2, 3, 4, 1), 40000)));
    const int twice[] = {old[0], old[0] + 1};
    EXPECT_FALSE(ListToDict(twice, 0));
}
