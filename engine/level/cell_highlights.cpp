#include "engine/level/cell_highlights.h"

#include "engine/board/kw_map_data.h"
#include "engine/board/level_config.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/level/line_effect_control.h"
#include "engine/rules/game_define.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace engine::CellHighlights {

namespace {

// Lights one cell after another; goes with the scene.
class HighlightSweep : public Component {
    COMPONENT(HighlightSweep, Component)
  public:
    static HighlightSweep& current() {
        static Ref<HighlightSweep> known;
        if (!known) known = &createObject("HighlightSweep").add<HighlightSweep>();
        return *known;
    }

    Sequence run(int column, int row, bool Horizontal) {
        const int steps = Horizontal ? GameDefine::CACHE_COL : GameDefine::MAX_SINGLE_ROW;
        for (int i = 0; i < steps; ++i) {
            for (const int side : {-i, i}) {
                AddCellHighlight(column + (Horizontal ? side : 0), row + (Horizontal ? 0 : side),
                                 "CellHighlight3");
                if (i == 0) break;
            }
            co_await seconds(lineStepTime);
        }
    }
};
DESCRIBE(HighlightSweep) {}

// A square without its corners, and a tip on each side.
bool inBlast(int x, int y, bool singleBomb) {
    const int reach = std::max(std::abs(x), std::abs(y)), other = std::min(std::abs(x), std::abs(y));
    if (singleBomb) return reach <= 1 || (reach == 2 && other == 0);
    return (reach <= 2 && other < 2) || (reach == 3 && other == 0);
}

}  // namespace

void AddCellHighlight(int column, int row, std::string_view ActName) {
    const KwMapData& map = KwMapData::Instance();
    if (row < map.bottom || row > map.top || !map.levConfig || !map.levConfig->IsVisible(column, row)) return;
    Object* light = EngineAssetManager::Instance().GetGameObject("CellHighlight", true);
    if (!light) return;
    light->setPosition({float(column), float(row), 1});
    light->setActive(true);
    if (auto* player = light->get<ClipPlayer>()) player->play(ActName);
}

void CellHighlightEffect(std::span<const KwVector2Int> posList) {
    for (const KwVector2Int cell : posList) AddCellHighlight(cell.x, cell.y, "CellHighlight");
}

void CellHighlightEffect(int column, int row, bool singleBomb) {
    for (int x = -3; x <= 3; ++x)
        for (int y = -3; y <= 3; ++y)
            if (inBlast(x, y, singleBomb)) AddCellHighlight(column + x, row + y, "CellHighlight");
}

void AddCellHighlights(int column, int row, bool Horizontal) {
    HighlightSweep& sweep = HighlightSweep::current();
    sweep.start(sweep.run(column, row, Horizontal));
}

}  // namespace engine::CellHighlights
