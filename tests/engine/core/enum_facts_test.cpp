#include <gtest/gtest.h>

#include "engine/core/enum_facts.h"
#include "engine/core/goods_type.h"
#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/target_type.h"

using namespace engine;
using namespace GameEnum;
using namespace EnumFacts;

TEST(GameEnumFunc, TheFormsOfAColour) {
    const struct {
        std::string_view name;
        JewelColor color;
        ItemType item;
        TargetType target;
    } cases[] = {{"red", JewelColor::red, ItemType::RED_JEWEL, TargetType::red},
                 {"green", JewelColor::green, ItemType::GREEN_JEWEL, TargetType::green},
                 {"blue", JewelColor::blue, ItemType::BLUE_JEWEL, TargetType::blue},
                 {"pink", JewelColor::pink, ItemType::PINK_JEWEL, TargetType::pink},
                 {"yellow", JewelColor::yellow, ItemType::YELLOW_JEWEL, TargetType::yellow},
                 {"orange", JewelColor::orange, ItemType::ORANGE_JEWEL, TargetType::orange}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_TRUE(isJewelColor(c.name));
        EXPECT_EQ(colorByName(c.name), c.color);
        EXPECT_EQ(colorName(c.color), c.name);
        EXPECT_EQ(jewelTypeOrBlue(c.name), c.item);
        EXPECT_EQ(jewelTypeOrRed(c.name), c.item);
        EXPECT_EQ(colorNameOf(c.item), c.name);
        EXPECT_EQ(colorOfItem(c.item), c.color);
        EXPECT_EQ(colorOfTarget(c.target), c.color);
    }
}

TEST(GameEnumFunc, AnswersForWhatIsNoColour) {
    EXPECT_FALSE(isJewelColor("Red"));
    EXPECT_EQ(jewelTypeOrRed("purple"), ItemType::RED_JEWEL);
    EXPECT_EQ(jewelTypeOrBlue("purple"), ItemType::BLUE_JEWEL);
    EXPECT_EQ(colorByName("purple"), JewelColor::blue);
    EXPECT_EQ(colorName(JewelColor::NONE), "red");
    EXPECT_EQ(colorNameOf(ItemType::RANDOM_COLOR), "");
    EXPECT_EQ(colorOfItem(ItemType::RANDOM_COLOR), JewelColor::NONE);
    EXPECT_EQ(colorOfTarget(TargetType::Crate), JewelColor::NONE);
}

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
