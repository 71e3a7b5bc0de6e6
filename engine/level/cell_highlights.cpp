#include "engine/level/cell_highlights.h"

#include "engine/board/game_define.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/level_config.h"
#include "engine/core/engine_asset_manager.h"
#include "platform/motion/clip_player.h"

namespace engine {

namespace {

constexpr double stepTime = 0.05888;

// The cells within a blast: a square without its corners, and a tip on each side.
bool inBlast(int x, int y, bool singleBomb) {
    const int reach = std::max(std::abs(x), std::abs(y)), other = std::min(std::abs(x), std::abs(y));
    if (singleBomb) return reach <= 1 || (reach == 2 && other == 0);
    return (reach <= 2 && other < 2) || (reach == 3 && other == 0);
}

}  // namespace

DESCRIBE(CellHighlights) {}

const EventTable<CellHighlights> CellHighlights::events = {
    {"EVENT_ADDCELL_HIGHLIGHT", &CellHighlights::onBeam},
    {"EVENT_BOOM_CELL_HIGHLIGHTEFF", &CellHighlights::onBlast},
};

void CellHighlights::onCreate() {
    current = this;
    events.registerFor(*this);
}

void CellHighlights::AddCellHighlight(int column, int row, std::string_view ActName) {
    const auto& level = KwMapData::Instance().levConfig;
    if (!level || !level->IsVisible(column, row)) return;
    Object* light = EngineAssetManager::Instance().GetGameObject("CellHighlight", true);
    if (!light) return;
    light->setPosition({float(column), float(row), 1});
    light->setActive(true);
    if (auto* player = light->get<ClipPlayer>()) player->play(ActName);
}

void CellHighlights::CellHighlightEffect(std::span<const KwVector2Int> posList) {
    for (const KwVector2Int cell : posList) AddCellHighlight(cell.x, cell.y, "CellHighlight");
}

void CellHighlights::onBeam(const Payload& payload) {
    AddCellHighlights(payload[0].asInt(), payload[1].asInt(), payload[2].asBool());
}

void CellHighlights::onBlast(const Payload& payload) {
    for (int x = -3; x <= 3; ++x)
        for (int y = -3; y <= 3; ++y)
            if (inBlast(x, y, payload[2].asBool()))
                AddCellHighlight(payload[0].asInt() + x, payload[1].asInt() + y, "CellHighlight");
}

Sequence CellHighlights::sweep(int column, int row, bool Horizontal) {
    const int steps = Horizontal ? GameDefine::CACHE_COL : GameDefine::MAX_SINGLE_ROW;
    for (int i = 0; i < steps; ++i) {
        for (const int side : {-i, i}) {
            AddCellHighlight(column + (Horizontal ? side : 0), row + (Horizontal ? 0 : side),
                             "CellHighlight3");
            if (i == 0) break;
        }
        co_await seconds(stepTime);
    }
}

}  // namespace engine
