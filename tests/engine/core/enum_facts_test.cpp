#include <gtest/gtest.h>

#include "engine/core/enum_facts.h"
#include "engine/core/goods_type.h"
#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/target_type.h"

using namespace engine;
using namespace GameEnum;
using namespace EnumFacts;

TEST(GameEnumFunc, TargetsByNameOrNumber) {
    EXPECT_EQ(strToTargetType("Snake"), TargetType::Snake);
    EXPECT_EQ(strToTargetType("16"), TargetType::Snake);
    for (std::string_view none : {"", " ", "snake", "16a"})
        EXPECT_EQ(strToTargetType(none), TargetType::None) << none;
}

TEST(GameEnumFunc, GoodsOfBoostersAndSeasons) {
    EXPECT_EQ(spendingReasonOf(GoodsType::linePre), ConsumeType::buyLinePre);
    EXPECT_EQ(spendingReasonOf(GoodsType::reset), ConsumeType::buyReset);
    EXPECT_EQ(spendingReasonOf(GoodsType::gold), ConsumeType::none);
    EXPECT_EQ(headOfSeason(4), GoodsType::seasonHead4);
    EXPECT_EQ(frameOfSeason(0), GoodsType::seasonHeadFrame1);
}
