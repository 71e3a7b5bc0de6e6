#include "game/obstacles/covers/high_cloud_handle.h"

#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/room_for.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

namespace {

const AddElePlaying clouds(itemType::HIGH_CLOUND, [](int) { return 2050; });
const CountedTarget counted(TargetType::HighCloud, {itemType::HIGH_CLOUND});

Sequence coverAround(int column, int row) {
    CountedTarget::Coming coming(TargetType::HighCloud);
    co_await seconds(0.1);
    const Level& level = *GameManager::current->level;
    for (int r = row + 1; r >= row - 1; --r)
        for (int c = column - 1; c <= column + 1; ++c)
            if (roomInViewFor(itemType::HIGH_CLOUND, level, c, r) &&
                !KwMapData::Instance().GetEleCoverBaseAtLocation(c, r))
                AddElePlaying::AddPiece(itemType::HIGH_CLOUND, c, r);
    coming.lies();
}

}  // namespace

void HighCloudHandle::CreateHighCloud(int col, int row) {
    LevelEventProcess::current->start(coverAround(col, row));
}

}  // namespace game
