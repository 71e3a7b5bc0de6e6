/*
 * Shoots a drop at targetPos: a short wait, a flight in fixed steps, a landing, and moveComplete
 * 0.3 seconds later. onStart works out the whole flight, so the target and speedX have to be set
 * before it.
 */
#include "engine/level/dye_effect_move.h"

#include <algorithm>

#include "engine/core/game_enum_func.h"
#include "engine/core/triple_asset_manager.h"
#include "platform/base/clock.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

namespace {

constexpr float dyeShootWaitTime = 0.4f;
constexpr float shortestFlight = 0.2f;

}  // namespace

DESCRIBE(DyeEffectMove) {
    c.field("speedX", &DyeEffectMove::speedX);
    c.field("dyeShootInterval", &DyeEffectMove::dyeShootInterval);
}

void DyeEffectMove::ChangeColor(std::string_view colorName) {
    if (auto* sprite = object().getInChildren<SpriteRenderer>())
        sprite->picture = TripleAssetManager::GetDyeShootingSprite(GameEnumFunc::colorStrToEnum(colorName));
}

void DyeEffectMove::onEnable() {
    wait_ = dyeShootWaitTime;
    landed_ = false;
}

void DyeEffectMove::onStart() {
    // Keeps the drop at its own depth, whatever the target's is.
    targetPos.z = object().position().z;
    const Vec3 way = targetPos - object().position();
    time_ = shortestFlight;
    if (speedX > 0) time_ = std::max(time_, std::abs(way.x) / speedX);
    // Covers the height in exactly the time of flight. For 1 up in 0.5 seconds gravity is -8 and
    // the first speed 4, which is used up at the target; downwards the drop starts at rest.
    gravity_ = -2 * std::abs(way.y) / (time_ * time_);
    speed_ = {way.x / time_, way.y > 0 ? -gravity_ * time_ : 0};
}

void DyeEffectMove::onFixedUpdate() {
    if (landed_) return;
    wait_ -= fixedStepTime;
    if (wait_ > 0) return;
    speed_.y += gravity_ * fixedStepTime;
    object().setPosition(object().position() + Vec3(speed_ * fixedStepTime));
    time_ -= fixedStepTime;
    if (time_ > 0) return;
    // The steps only come near the target, so the last one puts the drop right on it.
    object().setPosition(targetPos);
    landed_ = true;
    start(arrive());
}

Sequence DyeEffectMove::arrive() {
    co_await seconds(0.3);
    if (moveComplete) moveComplete();
}

}  // namespace engine
