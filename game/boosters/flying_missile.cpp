#include "game/boosters/flying_missile.h"

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/level/board_effects.h"
#include "engine/level/object_shadow.h"
#include "platform/base/clock.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using engine::AssetPool;
using Shadow = engine::ObjectShadow;

DESCRIBE(FlyingMissile) {}

namespace {

void burst(std::string_view key, Vec2 place, float angle) {
    Object* effect = AssetPool::instance().take(key, true);
    if (!effect) return;
    effect->setPosition(Vec3(place));
    effect->setRotation(angle);
    effect->setActive(true);
}

}  // namespace

void FlyingMissile::launch(Vec2 target) {
    targetPosition_ = target;
    course_.position = object().position().xy();
    course_.angle = object().rotation();
    before_ = course_;
    start(begin());
}

// It rears up before it leaves.
Sequence FlyingMissile::begin() {
    constexpr float rise = 0.15f;
    const bool plain = engine::BoardEffects::withoutDecorations;
    Object* trails = object().child("Trails");
    if (trails) trails->setActive(false);
    scaleTo(object(), 1.2f, rise);
    auto* shadow = object().get<Shadow>();
    if (shadow && !plain) shadow->moveAwayAfter(rise, 0.25f);
    co_await seconds(rise);
    if (trails && !plain) trails->setActive(true);
    flies_ = true;
    engine::playSound("MissileLaunchSound", engine::SoundWay::repeat);
}

void FlyingMissile::rotateToChangeTarget(Vec2 target) {
    targetPosition_ = target;
    near_ = false;
    course_.changeTarget();
    if (auto* shadow = object().get<Shadow>()) shadow->moveAway(0.15f, 1);
}

void FlyingMissile::onUpdate() {
    if (!flies_ || arrived()) return;
    constexpr float nearTarget = 3;
    const engine::Board& board = engine::liveBoard();
    for (rest_ += frameTime; rest_ >= MissileCourse::stepTime && !arrived();
         rest_ -= MissileCourse::stepTime) {
        before_ = course_;
        course_.step(targetPosition_, board.columns, board.top);
    }
    show();
    if (!near_ && course_.state == MissileCourse::State::attack &&
        (targetPosition_ - course_.position).length() < nearTarget) {
        near_ = true;
        if (auto* shadow = object().get<Shadow>()) shadow->approach(0.15f);
    }
    if (arrived()) start(end());
}

// Between two steps, so that it moves evenly in every frame.
void FlyingMissile::show() {
    const float share = std::min(rest_ / MissileCourse::stepTime, 1.0f);
    const Vec2 place = lerp(before_.position, course_.position, share);
    object().setPosition({place.x, place.y, object().position().z});
    object().setRotation(before_.angle + (course_.angle - before_.angle) * share);
    if (Object* boost = object().child("Trails/Boost")) boost->setActive(course_.fast());
}

Sequence FlyingMissile::end() {
    constexpr float trailTime = 1;
    engine::playSound("MissileHitSound", engine::SoundWay::repeat);
    burst("butterflyHit", targetPosition_, 0);
    if (course_.fast()) burst("rocketSpeedUPHit", targetPosition_, course_.angle);
    if (Object* rocket = object().child("Rocket")) rocket->setActive(false);
    for (const auto part : {"Trails/Flame", "Trails/Boost"})
        if (Object* fire = object().child(part)) fire->setActive(false);
    co_await seconds(trailTime);
    destroy(&object());
}

}  // namespace game
