#include "engine/core/enum_facts.h"

#include "engine/core/feature.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "items/curtain_type.h"
#include "items/ghostWall_type.h"
#include "items/randomJewel_type.h"
#include "items/redJewel_type.h"
#include "platform/base/text.h"

namespace engine::EnumFacts {

using namespace GameEnum;

bool isJewel(ItemType v) { return v >= ItemTypes::redJewel && v <= ItemTypes::randomJewel; }

bool isJewelCase(ItemType v, PowerUpType upgrade) { return upgrade == PowerUpType::colorCrate && isJewel(v); }

bool isResizable(ItemType t) { return t == ItemTypes::ghostWall || t == ItemTypes::curtain; }

TargetType targetByName(std::string_view s) {
    if (const auto member = enumByName<TargetType>(s)) return *member;
    return TargetType(platform::parseInt(s).value_or(0));
}

SpendingReason spendingReasonOf(GoodsType props) {
    // Both lists have the boosters in the same order.
    if (props < GoodsType::linePre || props > GoodsType::reset) return SpendingReason::none;
    return SpendingReason(int(SpendingReason::buyLinePre) + int(props));
}

GoodsType headOfSeason(int seasonId) {
    return GoodsType(int(GoodsType::seasonHead1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

GoodsType frameOfSeason(int seasonId) {
    return GoodsType(int(GoodsType::seasonHeadFrame1) + (seasonId >= 1 && seasonId <= 4 ? seasonId - 1 : 0));
}

bool isFestival(Feature t) { return t >= Feature::Thanksgiving && t <= Feature::Festival9; }

}  // namespace engine::EnumFacts
