#include "engine/core/game_enum_func.h"

#include <gtest/gtest.h>

#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/target_type.h"

using namespace engine;
using namespace GameEnum;
using namespace GameEnumFunc;

TEST(GameEnumFunc, TheFormsOfAColour) {
    const struct {
        std::string_view name;
        jewelColor color;
        itemType item;
        TargetType target;
    } cases[] = {{"red", jewelColor::red, itemType::RED_JEWEL, TargetType::red},
                 {"green", jewelColor::green, itemType::GREEN_JEWEL, TargetType::green},
                 {"blue", jewelColor::blue, itemType::BLUE_JEWEL, TargetType::blue},
                 {"pink", jewelColor::pink, itemType::PINK_JEWEL, TargetType::pink},
                 {"yellow", jewelColor::yellow, itemType::YELLOW_JEWEL, TargetType::yellow},
                 {"orange", jewelColor::orange, itemType::ORANGE_JEWEL, TargetType::orange}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_TRUE(IsJewelColor(c.name));
        EXPECT_EQ(colorStrToEnum(c.name), c.color);
        EXPECT_EQ(colorEnumToStr(c.color), c.name);
        EXPECT_EQ(GetItemTypeByColor(c.name), c.item);
        EXPECT_EQ(GetItemTypeByJewelColor(c.name), c.item);
        EXPECT_EQ(GetStrByItemType(c.item), c.name);
        EXPECT_EQ(GetJewelColorByItemType(c.item), c.color);
        EXPECT_EQ(GetJewelColorByTargetType(c.target), c.color);
    }
}

TEST(GameEnumFunc, AnswersForWhatIsNoColour) {
    EXPECT_FALSE(IsJewelColor("Red"));
    EXPECT_EQ(GetItemTypeByJewelColor("purple"), itemType::RED_JEWEL);
    EXPECT_EQ(GetItemTypeByColor("purple"), itemType::BLUE_JEWEL);
    EXPECT_EQ(colorStrToEnum("purple"), jewelColor::blue);
    EXPECT_EQ(colorEnumToStr(jewelColor::NONE), "red");
    EXPECT_EQ(GetStrByItemType(itemType::RANDOM_COLOR), "");
    EXPECT_EQ(GetJewelColorByItemType(itemType::RANDOM_COLOR), jewelColor::NONE);
    EXPECT_EQ(GetJewelColorByTargetType(TargetType::Crate), jewelColor::NONE);
}

TEST(GameEnumFunc, TargetsByNameOrNumber) {
    EXPECT_EQ(strToTargetType("Snake"), TargetType::Snake);
    EXPECT_EQ(strToTargetType("16"), TargetType::Snake);
    for (std::string_view none : {"", " ", "snake", "16a"})
        EXPECT_EQ(strToTargetType(none), TargetType::None) << none;
}

TEST(GameEnumFunc, GoodsOfBoostersAndSeasons) {
    EXPECT_EQ(GetConsume(propsType::linePre), ConsumeType::buyLinePre);
    EXPECT_EQ(GetConsume(propsType::reset), ConsumeType::buyreset);
    EXPECT_EQ(GetConsume(propsType::gold), ConsumeType::none);
    EXPECT_EQ(GetCurHeadIcon(4), propsType::seasonHead4);
    EXPECT_EQ(GetCurFrame(0), propsType::seasonHeadFrame1);
}
