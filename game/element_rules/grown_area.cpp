#include "game/element_rules/grown_area.h"

#include "engine/board/kw_map_data.h"
#include "engine/level/border_display.h"
#include "game/element_rules/level_event_process.h"

namespace game {

using namespace engine;

namespace {

struct Area {
    GameEnum::itemType type;
    BorderDisplayNew display;
};

std::vector<Area>& areas() {
    static std::vector<Area> all;
    return all;
}

void draw(Area& area, KwVector2Int around) {
    std::vector<KwVector2Int> cells;
    for (const Ref<LaidEle>& laid : KwMapData::Instance().laidElements)
        if (laid && !laid->IsGone() && laid->itemConfig()->itemType == area.type)
            cells.push_back(laid->GetCurPos());
    if (cells.empty() && around.x < 0) return;
    area.display.Create(cells, around.x, around.y);
}

const ElementEvents events = {
    {"EVENT_INITIAL_COMPLETE",
     [](LevelEventProcess&, const Payload&) {
         for (Area& area : areas()) draw(area, {-1, -1});
     }},
};

}  // namespace

GrownArea::GrownArea(GameEnum::itemType type, std::string_view name) {
    areas().push_back({type, {}});
    areas().back().display.SetAssetName(name);
}

void GrownArea::Redraw(GameEnum::itemType type, KwVector2Int cell) {
    for (Area& area : areas())
        if (area.type == type) draw(area, cell);
}

}  // namespace game
