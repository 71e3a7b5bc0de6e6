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

    Sequence AddCellHighlights2Wait(int column, int row) {
        constexpr float step = 0.06f;
        for (int distance = 0; distance < GameDefine::CACHE_COL; ++distance) {
            for (int beside = -1; beside <= 1; ++beside)
                addPair({column, row + beside}, {distance, 0}, "CellHighlight4");
            co_await seconds(step);
        }
        co_await start(arm(column, row, "CellHighlight4", step));
    }

    Sequence AddCellHighlights3Wait(int column, int row) {
        constexpr float pause = 0.72f, step = 0.08f;
        co_await seconds(pause);
        co_await start(arm(column, row, "CellHighlight3", step));
    }

  private:
    // What the row has left of the column.
    Sequence arm(int column, int row, std::string_view clip, float step) {
        for (int distance = 2; distance < 10; ++distance) {
            for (int beside = -1; beside <= 1; ++beside) addPair({column + beside, row}, {0, distance}, clip);
            co_await seconds(step);
        }
    }
    static void addPair(KwVector2Int cell, KwVector2Int way, std::string_view clip) {
        AddCellHighlight(cell.x + way.x, cell.y + way.y, clip);
        if (way != KwVector2Int{0, 0}) AddCellHighlight(cell.x - way.x, cell.y - way.y, clip);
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

void AddCellHighlights2(int column, int row) {
    HighlightSweep& sweep = HighlightSweep::current();
    sweep.start(sweep.AddCellHighlights2Wait(column, row));
}

void AddCellHighlights3(int column, int row) {
    HighlightSweep& sweep = HighlightSweep::current();
    sweep.start(sweep.AddCellHighlights3Wait(column, row));
}

}  // namespace engine::CellHighlights
