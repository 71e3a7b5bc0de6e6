#include "engine/core/game_enum_func.h"

#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/target_type.h"
#include "platform/base/text.h"

namespace engine::GameEnumFunc {

using namespace GameEnum;

namespace {

constexpr std::string_view colorNames[] = {"red", "green", "blue", "pink", "yellow", "orange"};

// The colour of that name, or NONE.
jewelColor findColor(std::string_view name) {
    const auto found = std::find(std::begin(colorNames), std::end(colorNames), name);
    return found == std::end(colorNames) ? jewelColor::NONE : jewelColor(found - std::begin(colorNames));
}

itemType itemTypeOf(jewelColor color) { return itemType(int(color) + int(itemType::RED_JEWEL)); }

}  // namespace

bool IsJewel(itemType v) { return v >= itemType::RED_JEWEL && v <= itemType::RANDOM_COLOR; }

bool IsJewelCase(itemType v, powerUpType upgrade) { return upgrade == powerUpType::CASE && IsJewel(v); }

bool IsJewelWhichPicInAtlas(powerUpType upgrade) {
    switch (upgrade) {
        case powerUpType::NONE:
        case powerUpType::LINE:
        case powerUpType::BOMB:
        case powerUpType::DYE:
        case powerUpType::MISSILE:
        case powerUpType::POW:
        case powerUpType::DARTS:
        case powerUpType::FLYTNT:
            return true;
        default:
            return false;
    }
}

bool IsChangeAbleSize(itemType t) { return t == itemType::GHOSTWALL || t == itemType::RetractableCurtain; }

TargetType strToTargetType(std::string_view s) {
    if (const auto member = enumByName<TargetType>(s)) return *member;
    return TargetType(platform::parseInt(s).value_or(0));
}

std::string_view GetStrByItemType(itemType t) {
    const jewelColor color = GetJewelColorByItemType(t);
    return color == jewelColor::NONE ? std::string_view() : colorNames[int(color)];
}

itemType GetItemTypeByJewelColor(std::string_view s) {
    const jewelColor color = findColor(s);
    return color == jewelColor::NONE ? itemType::RED_JEWEL : itemTypeOf(color);
}

itemType GetItemTypeByColor(std::string_view s) { return itemTypeOf(colorStrToEnum(s)); }

jewelColor GetJewelColorByItemType(itemType t) {
    if (t < itemType::RED_JEWEL || t > itemType::ORANGE_JEWEL) return jewelColor::NONE;
    return jewelColor(int(t) - int(itemType::RED_JEWEL));
}

jewelColor GetJewelColorByTargetType(TargetType t) {
    // Only the colours share their names with jewelColor.
    return t >= TargetType::red && t <= TargetType::orange ? findColor(enumName(t)) : jewelColor::NONE;
}

std::string_view colorEnumToStr(jewelColor color) {
    return color >= jewelColor::red && color <= jewelColor::orange ? colorNames[int(color)] : colorNames[0];
}

jewelColor colorStrToEnum(std::string_view s) {
    const jewelColor color = findColor(s);
    return color == jewelColor::NONE ? jewelColor::blue : color;
}

bool IsJewelColor(std::string_view s) { return findColor(s) != jewelColor::NONE; }

int GetScoreByPowerUpType(powerUpType t) {
    switch (t) {
        case powerUpType::NONE:
        case powerUpType::POW:
            return 10;
        case powerUpType::LINE:
        case powerUpType::MISSILE:
            return 40;
        case powerUpType::BOMB:
        case powerUpType::WIND_MILL:
            return 50;
        case powerUpType::DYE:
            return 60;
        default:
            return 0;
    }
}

ConsumeType GetConsume(propsType props) {
    // Both lists have the boosters in the same order.
    if (props < propsType::linePre || props > propsType::reset) return ConsumeType::none;
    return ConsumeType(int(ConsumeType::buyLinePre) + int(props));
}

propsType GetCurHeadIcon(int seasonId) {
    return propsType(int(propsType::seasonHead1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

propsType GetCurFrame(int seasonId) {
    return propsType(int(propsType::seasonHeadFrame1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

bool IsFestival(switchType t) { return t >= switchType::Thanksgiving && t <= switchType::Festival9; }

}  // namespace engine::GameEnumFunc
