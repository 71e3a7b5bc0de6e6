#include "engine/core/enum_facts.h"

#include "engine/core/goods_type.h"
#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/target_type.h"
#include "platform/base/text.h"

namespace engine::EnumFacts {

using namespace GameEnum;

namespace {

constexpr std::string_view colorNames[] = {"red", "green", "blue", "pink", "yellow", "orange"};

// The colour of that name, or NONE.
JewelColor findColor(std::string_view name) {
    const auto found = std::find(std::begin(colorNames), std::end(colorNames), name);
    return found == std::end(colorNames) ? JewelColor::NONE : JewelColor(found - std::begin(colorNames));
}

ItemType itemTypeOf(JewelColor color) { return ItemType(int(color) + int(ItemType::RED_JEWEL)); }

}  // namespace

bool isJewel(ItemType v) { return v >= ItemType::RED_JEWEL && v <= ItemType::RANDOM_COLOR; }

bool isJewelCase(ItemType v, PowerUpType upgrade) { return upgrade == PowerUpType::CASE && isJewel(v); }

bool isResizable(ItemType t) { return t == ItemType::GHOSTWALL || t == ItemType::RetractableCurtain; }

TargetType strToTargetType(std::string_view s) {
    if (const auto member = enumByName<TargetType>(s)) return *member;
    return TargetType(platform::parseInt(s).value_or(0));
}

std::string_view colorNameOf(ItemType t) {
    const JewelColor color = colorOfItem(t);
    return color == JewelColor::NONE ? std::string_view() : colorNames[int(color)];
}

ItemType jewelTypeOrRed(std::string_view s) {
    const JewelColor color = findColor(s);
    return color == JewelColor::NONE ? ItemType::RED_JEWEL : itemTypeOf(color);
}

ItemType jewelTypeOrBlue(std::string_view s) { return itemTypeOf(colorByName(s)); }

JewelColor colorOfItem(ItemType t) {
    if (t < ItemType::RED_JEWEL || t > ItemType::ORANGE_JEWEL) return JewelColor::NONE;
    return JewelColor(int(t) - int(ItemType::RED_JEWEL));
}

JewelColor colorOfTarget(TargetType t) {
    // Only the colours share their names with JewelColor.
    return t >= TargetType::red && t <= TargetType::orange ? findColor(enumName(t)) : JewelColor::NONE;
}

std::string_view colorName(JewelColor color) {
    return color >= JewelColor::red && color <= JewelColor::orange ? colorNames[int(color)] : colorNames[0];
}

JewelColor colorByName(std::string_view s) {
    const JewelColor color = findColor(s);
    return color == JewelColor::NONE ? JewelColor::blue : color;
}

bool isJewelColor(std::string_view s) { return findColor(s) != JewelColor::NONE; }

ConsumeType spendingReasonOf(GoodsType props) {
    // Both lists have the boosters in the same order.
    if (props < GoodsType::linePre || props > GoodsType::reset) return ConsumeType::none;
    return ConsumeType(int(ConsumeType::buyLinePre) + int(props));
}

GoodsType headOfSeason(int seasonId) {
    return GoodsType(int(GoodsType::seasonHead1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

GoodsType frameOfSeason(int seasonId) {
    return GoodsType(int(GoodsType::seasonHeadFrame1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

bool isFestival(SwitchType t) { return t >= SwitchType::Thanksgiving && t <= SwitchType::Festival9; }

}  // namespace engine::EnumFacts
