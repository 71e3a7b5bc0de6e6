#include "game/element_rules/opening_colors.h"

#include <map>

#include "engine/core/game_enum_func.h"
#include "game/element_rules/each_element.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

namespace {

struct Kind {
    OpeningColors::Of of;
    bool keeps;
};
std::map<itemType, Kind>& kinds() {
    static std::map<itemType, Kind> byType;
    return byType;
}

OpeningColors::Colors ofItsItem(const EleBase& crate) {
    return {GameEnumFunc::GetJewelColorByItemType(crate.itemConfig()->itemType)};
}
const OpeningColors crates[] = {{itemType::RED_JEWEL, ofItsItem},
                                {itemType::GREEN_JEWEL, ofItsItem},
                                {itemType::BLUE_JEWEL, ofItsItem},
                                {itemType::PINK_JEWEL, ofItsItem},
                                {itemType::YELLOW_JEWEL, ofItsItem}};

}  // namespace

OpeningColors::OpeningColors(itemType type, Of of, bool keeps) { kinds()[type] = {of, keeps}; }

OpeningColors::Colors OpeningColors::of(const EleBase& element, itemType type) {
    const auto kind = kinds().find(type);
    return kind == kinds().end() ? Colors() : kind->second.of(element);
}

OpeningColors::Colors OpeningColors::neededIn(const Level& level) {
    Colors needed;
    eachElement(level, [&](const EleBase& element, itemType type) {
        const auto kind = kinds().find(type);
        // Pieces have the types of colour crates, too.
        if (kind == kinds().end() || !kind->second.keeps || dynamic_cast<const Kw_Jewel*>(&element)) return;
        for (GameEnum::jewelColor color : kind->second.of(element)) needed.push_back(color);
    });
    return needed;
}

}  // namespace game
