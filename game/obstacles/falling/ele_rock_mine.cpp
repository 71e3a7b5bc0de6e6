#include "game/obstacles/falling/ele_rock_mine.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/remaining_work.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;

DESCRIBE(EleRockMine) {
    c.field("_waitDestroyTime", &EleRockMine::_waitDestroyTime_).field("Burning", &EleRockMine::Burning_);
}

namespace {

const RemainingWork mines({GameEnum::itemType::ROCKMINE}, [](const EleBase&) { return 1; });

}  // namespace

void EleRockMine::OnHitCallBack(int lives, const BeHitInfo& info) {
    EleDropBlock::OnHitCallBack(lives, info);
    if (hitPoints() > 0) return;
    lastHitTime_ = gameClock().now();
    lit_.emplace();
    if (Burning_) Burning_->play("Burn");
    playSound("goldlFuseExplosionSound", SoundWay::repeat);
}

void EleRockMine::OnDestroyCallBack() {
    fuse_ = std::max(0.0f, _waitDestroyTime_ - float(gameClock().now() - lastHitTime_));
    start(explode());
}

Sequence EleRockMine::explode() {
    co_await seconds(fuse_);
    EventSystem& bus = EventSystem::Instance();
    EngineAssetManager::Instance().ShowEffect("mineBlast", object().position());
    playSound("goldExplosionSound", SoundWay::repeat);
    bus.PushEvent("EVENT_SHAKE_SCREEN", 0.3f, 10, 0.15f, 0.15f);
    bus.PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);

    GameManager& controller = *GameManager::current;
    const KwVector2Int center = GetCurPos();
    const bool leaves = KwMapData::Instance().GetLeavesSpreadAtLocationBomb(center.x, center.y);
    for (int row = center.y - 1; row <= center.y + 1; ++row)
        for (int column = center.x - 1; column <= center.x + 1; ++column) {
            if (KwVector2Int{column, row} != center) {
                controller.HitOnePosition(this, column, row, leaves, -1);
                continue;
            }
            CellHit own;
            own.jewel = this;
            own.column = column, own.row = row;
            own.powerup = 1;
            own.is_effect_hit = true;
            own.IsLeavesSpread = leaves;
            controller.OnHit(own);
        }
}

void EleRockMine::onDisable() {
    EleDropBlock::onDisable();
    lit_.reset();
}

}  // namespace game
