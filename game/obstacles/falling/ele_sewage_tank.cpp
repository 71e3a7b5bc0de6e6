#include "game/obstacles/falling/ele_sewage_tank.h"

#include "engine/board/level_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/room_for.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleSewageTank) {}

namespace {

const CountedTarget counted(TargetType::sewage, {itemType::SEWAGETANK});
constexpr int workOfTank = 4;  // with what it spills
const RemainingWork work({itemType::SEWAGETANK}, [](const EleBase&) { return workOfTank; });
const RemainingWork toCome(itemType::SEWAGETANK, [](const Level& level) {
    int listed = 0, limited = 0;
    if (!level.IsLevelType(TargetType::sewage)) return 0;
    for (const auto& [key, spawn] : level.levData->spawnDict) {
        listed += spawn->listed(itemType::SEWAGETANK);
        if (limited == 0) limited = spawn->limited(itemType::SEWAGETANK);  // they share the limit
    }
    return workOfTank * (listed + limited);
});

// One more has come into the level.
const ElementEvents events = {
    {"EVENT_LEVEL_ADDSEWAGETANK",
     [](LevelEventProcess&, const Payload&) { CountedTarget::Update(TargetType::sewage); }},
};

Sequence spill(int column, int row) {
    CountedTarget::Coming coming(TargetType::sewage);
    co_await seconds(Engine::Instance().engineConfig.Get("sweageTankBreakTime") * 1.1f);
    const Level& level = *GameManager::current->level;
    for (int r = row + 1; r >= row - 1; --r)
        for (int c = column - 1; c <= column + 1; ++c)
            if (roomInViewFor(itemType::SEWAGE, level, c, r)) AddElePlaying::AddPiece(itemType::SEWAGE, c, r);
    coming.lies();
}

}  // namespace

void EleSewageTank::DestoryCallBack(int c, int r) { LevelEventProcess::current->start(spill(c, r)); }

}  // namespace game
