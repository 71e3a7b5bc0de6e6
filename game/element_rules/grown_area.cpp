#include "game/element_rules/grown_area.h"

#include "engine/board/kw_map_data.h"
#include "engine/level/border_display.h"

namespace game {

using namespace engine;

namespace {

std::unordered_map<GameEnum::itemType, std::string_view>& names() {
    static std::unordered_map<GameEnum::itemType, std::string_view> byType;
    return byType;
}

}  // namespace

GrownArea::GrownArea(GameEnum::itemType type, std::string_view name) { names()[type] = name; }

void GrownArea::Redraw(GameEnum::itemType type, KwVector2Int around) {
    CellSet area;
    std::vector<LaidEle*> near;
    for (const Ref<LaidEle>& laid : KwMapData::Instance().laidElements) {
        if (!laid || laid->IsGone() || laid->itemConfig()->itemType != type) continue;
        const KwVector2Int cell = laid->GetCurPos();
        area.set(cell.x, cell.y, true);
        if (std::abs(cell.x - around.x) < 2 && std::abs(cell.y - around.y) < 2) near.push_back(laid.get());
    }
    for (const LaidEle* laid : near)
        if (Object* node = laid->object().child("Area"))
            showAreaCell(*node, names()[type], areaCell(area, laid->GetCurPos()));
}

}  // namespace game
