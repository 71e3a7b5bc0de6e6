#include "game/element_rules/grown_area.h"

#include "engine/board/live_level.h"
#include "engine/level/border_display.h"

namespace game {

using namespace engine;

namespace {

std::unordered_map<GameEnum::ItemType, std::string_view>& names() {
    static std::unordered_map<GameEnum::ItemType, std::string_view> byType;
    return byType;
}

}  // namespace

GrownArea::GrownArea(GameEnum::ItemType type, std::string_view name) { names()[type] = name; }

void GrownArea::redraw(GameEnum::ItemType type, Cell around) {
    CellSet area;
    std::vector<LaidElement*> near;
    for (const Ref<LaidElement>& laid : liveBoard().laidElements) {
        if (!laid || laid->isGone() || laid->itemConfig()->itemType != type) continue;
        const Cell cell = laid->currentCell();
        area.set(cell.x, cell.y, true);
        if (std::abs(cell.x - around.x) < 2 && std::abs(cell.y - around.y) < 2) near.push_back(laid.get());
    }
    for (const LaidElement* laid : near)
        if (Object* node = laid->object().child("Area"))
            showAreaCell(*node, names()[type], areaCell(area, laid->currentCell()));
}

}  // namespace game
