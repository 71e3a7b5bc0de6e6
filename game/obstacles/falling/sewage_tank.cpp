#include "game/obstacles/falling/sewage_tank.h"

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/target_type.h"
#include "engine/level/level_controller.h"
#include "game/element_rules/added_kind.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/element_host.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/room_for.h"
#include "items/sewageTank_type.h"
#include "items/sewage_type.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

DESCRIBE(SewageTank) {}

namespace {

const CountedTarget counted(TargetType::sewage, {ItemTypes::sewageTank});
constexpr int workOfTank = 4;  // with what it spills
const RemainingWork work({ItemTypes::sewageTank}, [](const Element&) { return workOfTank; });
const RemainingWork toCome(ItemTypes::sewageTank, [](const Board& board) {
    int listed = 0, limited = 0;
    if (!liveLevel().run.hasTarget(TargetType::sewage)) return 0;
    for (const auto& [key, spawn] : board.levelData->spawners) {
        listed += spawn->listed(ItemTypes::sewageTank);
        if (limited == 0) limited = spawn->limited(ItemTypes::sewageTank);  // they share the limit
    }
    return workOfTank * (listed + limited);
});

Sequence spill(int column, int row) {
    CountedTarget::Coming coming(TargetType::sewage);
    co_await seconds(Engine::instance().engineConfig.get("sweageTankBreakTime") * 1.1f);
    const Board& board = liveBoard();
    for (int r = row + 1; r >= row - 1; --r)
        for (int c = column - 1; c <= column + 1; ++c)
            if (roomInViewFor(ItemTypes::sewage, board, c, r)) AddedKind::addPiece(ItemTypes::sewage, c, r);
    coming.lies();
}

}  // namespace

// One more has come into the level.
void SewageTank::onEnable() {
    FallingObstacle::onEnable();
    engine::callLaterInLevel([] {
        if (LiveLevel::current) CountedTarget::update(TargetType::sewage);
    });
}

void SewageTank::onBroken(int c, int r) { ElementHost::current->start(spill(c, r)); }

}  // namespace game
