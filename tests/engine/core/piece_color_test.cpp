#include "engine/core/piece_color.h"

#include <gtest/gtest.h>

#include "engine/core/item_type.h"
#include "engine/core/target_type.h"

using namespace engine;
using GameEnum::ItemType;
using GameEnum::TargetType;

TEST(PieceColor, APlainOneHasAnItemAndATarget) {
    const struct {
        std::string_view name;
        PieceColor color;
        ItemType item;
        TargetType target;
    } cases[] = {{"red", PieceColor::red, ItemType::RED_JEWEL, TargetType::red},
                 {"green", PieceColor::green, ItemType::GREEN_JEWEL, TargetType::green},
                 {"blue", PieceColor::blue, ItemType::BLUE_JEWEL, TargetType::blue},
                 {"pink", PieceColor::pink, ItemType::PINK_JEWEL, TargetType::pink},
                 {"yellow", PieceColor::yellow, ItemType::YELLOW_JEWEL, TargetType::yellow},
                 {"orange", PieceColor::orange, ItemType::ORANGE_JEWEL, TargetType::orange}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(colorByName(c.name), c.color);
        EXPECT_EQ(colorName(c.color), c.name);
        EXPECT_EQ(itemOf(c.color), c.item);
        EXPECT_EQ(targetOf(c.color), c.target);
        EXPECT_EQ(colorOf(c.item), c.color);
        EXPECT_EQ(colorOf(c.target), c.color);
    }
}

TEST(PieceColor, WhatIsNotPlainHasNone) {
    for (const std::string_view name : {"", "Red", "purple"}) EXPECT_EQ(colorByName(name), PieceColor::none);
    EXPECT_EQ(colorName(PieceColor::none), "");
    EXPECT_EQ(colorOf(ItemType::RANDOM_COLOR), PieceColor::none);
    EXPECT_EQ(colorOf(TargetType::Crate), PieceColor::none);
    EXPECT_EQ(itemOf(PieceColor::orb), ItemType::NONE);
    EXPECT_EQ(targetOf(PieceColor::none), TargetType::None);
    EXPECT_EQ(plainOr(PieceColor::orb, PieceColor::blue), PieceColor::blue);
}
