#include "game/obstacles/falling/rock_mine.h"

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vibration.h"
#include "engine/level/camera_shake.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hits.h"
#include "game/element_rules/remaining_work.h"
#include "items/rockMine_type.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;

DESCRIBE(RockMine) {
    c.field("_waitDestroyTime", &RockMine::fuseTime_).field("burning", &RockMine::burning_);
}

namespace {

const RemainingWork mines({ItemTypes::rockMine}, [](const Element&) { return 1; });

}  // namespace

void RockMine::onHitPointsLost(int lives, const HitCause& info) {
    FallingObstacle::onHitPointsLost(lives, info);
    if (hitPoints() > 0) return;
    lastHitTime_ = gameClock().now();
    lit_.emplace();
    if (burning_) burning_->play("Burn");
    playSound("goldlFuseExplosionSound", SoundWay::repeat);
}

void RockMine::onCleared() {
    fuse_ = std::max(0.0f, fuseTime_ - float(gameClock().now() - lastHitTime_));
    start(explode());
}

Sequence RockMine::explode() {
    co_await seconds(fuse_);
    AssetPool::instance().showEffect("mineBlast", object().position());
    playSound("goldExplosionSound", SoundWay::repeat);
    CameraShake::tremble({0.3f, {0.15f, 0.15f}, 10});
    vibrate();

    LevelController& controller = *LevelController::current;
    const Cell center = currentCell();
    const bool leaves = LevelGame::current().bombSpreadsLeavesAt(center.x, center.y);
    for (int row = center.y - 1; row <= center.y + 1; ++row)
        for (int column = center.x - 1; column <= center.x + 1; ++column) {
            if (Cell{column, row} == center)
                controller.hits.hitCell(effectHit(center, GameEnum::PowerUpType::line, leaves, this));
            else
                controller.effects.hitOneCell(this, column, row, leaves, -1);
        }
}

void RockMine::onDisable() {
    FallingObstacle::onDisable();
    lit_.reset();
}

}  // namespace game
