#include "engine/core/enum_facts.h"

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

}  // namespace engine::EnumFacts
