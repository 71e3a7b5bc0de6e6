#include "engine/core/enum_facts.h"

#include <gtest/gtest.h>

#include "engine/core/target_type.h"

using namespace engine;
using namespace GameEnum;
using namespace EnumFacts;

TEST(GameEnumFunc, TargetsByNameOrNumber) {
    EXPECT_EQ(targetByName("Snake"), TargetType::Snake);
    EXPECT_EQ(targetByName("16"), TargetType::Snake);
    for (std::string_view none : {"", " ", "snake", "16a"})
        EXPECT_EQ(targetByName(none), TargetType::None) << none;
}
