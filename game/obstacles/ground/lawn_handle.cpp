#include "game/obstacles/ground/lawn_handle.h"

#include "engine/board/level_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/room_for.h"
#include "game/obstacles/ground/ele_leaves_spread.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleLeavesSpread) {}

namespace {

int cellsWithLawn = 0;  // asked for by every hit

EventSystem& bus() { return EventSystem::Instance(); }
const KwMapData& map() { return KwMapData::Instance(); }

bool isLawn(int column, int row) {
    const UnderGroundEle* ground = map().GetUnderGroundAtLocation(column, row);
    return ground && ground->itemType == itemType::SPREAD;
}

const GrownArea area(itemType::SPREAD, "leavesSpread");

const AddElePlaying grows(
    itemType::SPREAD, [](int) { return 143; },
    [](Object& lawn, int) {
        const KwVector2Int cell = lawn.get<EleLeavesSpread>()->GetCurPos();
        EngineAssetManager::Instance().ShowEffect("lawnGrow", lawn.position());
        playSound("GrassExtendSound", SoundWay::solo);
        bus().PushSynchronizationEvent("EVENT_LEAVES_SPREAD", cell.x, cell.y);
    });

// What a hit on the cell carries on: a power-up that goes off on lawn spreads it, and so does one on ice.
bool spread(bool IsLeavesSpread, int column, int row, bool isLilipad) {
    const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    if (!level) return IsLeavesSpread;
    if (IsLeavesSpread && !isLilipad && LawnHandle::CanGrow(*level, column, row))
        AddElePlaying::AddPiece(itemType::SPREAD, column, row);
    const UnderGroundEle* ground = map().GetUnderGroundAtLocation(column, row);
    return IsLeavesSpread || (ground && ground->itemType != itemType::SEWAGE);
}

const ElementEvents events = {
    {"EVENT_LEVEL_ON_CREATE", [](LevelEventProcess&, const Payload&) { cellsWithLawn = 0; }},
    {"EVENT_INITIAL_COMPLETE",
     [](LevelEventProcess&, const Payload&) {
         if (LawnHandle::LeavesSpreadNum() > 0) bus().PushSynchronizationEvent("EVENT_LEAVES_SPREAD", -1, -1);
     }},
    {"EVENT_POWERUP_JEWEL_WITH_SPREAD",
     [](LevelEventProcess&, const Payload& p) { spread(true, p[0].asInt(), p[1].asInt(), false); }},
};

}  // namespace

void EleLeavesSpread::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    UnderGroundEle::Init(c, r, std::move(pItemConfig));
    GrownArea::Redraw(itemType::SPREAD, GetCurPos());
    ++cellsWithLawn;
}

int LawnHandle::LeavesSpreadNum() { return cellsWithLawn; }

bool LawnHandle::CanGrow(const Level& level, int column, int row) {
    return cellsWithLawn > 0 && roomFor(itemType::SPREAD, level, column, row);
}

bool LawnHandle::GetLeavesSpreadAtLocation(const Level& level, int column, int row) {
    return row >= map().bottom && row <= map().top && isLawn(column, row) &&
           !level.GetMiddleBlockAtLocation(column, row) && !level.IsBeCover(column, row) &&
           !level.levData->GetConveyorInfo(column, row);
}

void LawnHandle::Connect() {
    KwMapDataDelegate& hooks = KwMapDataDelegate::Instance();
    hooks.GM_LeavesSpread = spread;
    hooks.GetLeavesSpreadNumHander = LeavesSpreadNum;
    hooks.CanLeavesSpreadAtLocationHander = [](Level& level, int column, int row) {
        return !CanGrow(level, column, row);
    };
    hooks.leavesBlockedAt = [](int column, int row) {
        const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
        return !level || !CanGrow(*level, column, row);
    };
    hooks.GetLeavesSpreadAtLocationHander = [](Level& level, int column, int row) {
        return GetLeavesSpreadAtLocation(level, column, row);
    };
    hooks.Level_GetLeavesSpreadAtLocation = [](int column, int row) {
        const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
        return level && GetLeavesSpreadAtLocation(*level, column, row);
    };
    // Lines carry lawn over the gaps of the board.
    hooks.GetLeavesSpreadAtLocationOneHander = [](int column, int row) {
        return !map().onBoard(column, row) || LeavesSpreadNum() < 1 || isLawn(column, row) ||
               map().IsEmpty(column, row);
    };
}

}  // namespace game
