#include "game/element_rules/opening_colors.h"

#include <map>

#include "engine/core/item_type.h"
#include "game/element_rules/each_element.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;

namespace {

struct Kind {
    OpeningColors::Of of;
    OpeningColors::Way way;
    OpeningColors::Lacks lacks;
};
std::map<ItemType, Kind>& kinds() {
    static std::map<ItemType, Kind> byType;
    return byType;
}

OpeningColors::Colors ofItsItem(const Element& crate) { return {colorOf(crate.itemConfig()->itemType)}; }

template <class Fits>
OpeningColors::Colors ofAll(const Board& board, Fits fits) {
    OpeningColors::Colors colors;
    eachElement(board, [&](const Element& element, ItemType type) {
        const auto kind = kinds().find(type);
        // Pieces have the types of colour crates, too.
        if (kind == kinds().end() || !fits(kind->second, element) || dynamic_cast<const Jewel*>(&element))
            return;
        for (PieceColor color : kind->second.of(element)) colors.push_back(color);
    });
    return colors;
}

const OpeningColors crates[] = {{ItemType::redJewel, ofItsItem},
                                {ItemType::greenJewel, ofItsItem},
                                {ItemType::blueJewel, ofItsItem},
                                {ItemType::pinkJewel, ofItsItem},
                                {ItemType::yellowJewel, ofItsItem}};

}  // namespace

OpeningColors::OpeningColors(ItemType type, Of of, Way way, Lacks lacks) { kinds()[type] = {of, way, lacks}; }

OpeningColors::Colors OpeningColors::of(const Element& element, ItemType type) {
    const auto kind = kinds().find(type);
    return kind == kinds().end() ? Colors() : kind->second.of(element);
}

int OpeningColors::lacks(const Element& element, ItemType type) {
    const auto kind = kinds().find(type);
    return kind == kinds().end() || !kind->second.lacks ? 0 : kind->second.lacks(element);
}

OpeningColors::Colors OpeningColors::neededIn(const Board& board) {
    return ofAll(board, [](const Kind& kind, const Element&) { return kind.way != Way::changing; });
}

OpeningColors::Colors OpeningColors::collectedIn(const Board& board, int most) {
    return ofAll(board, [most](const Kind& kind, const Element& element) {
        return kind.way == Way::collects && kind.lacks(element) <= most;
    });
}

}  // namespace game
