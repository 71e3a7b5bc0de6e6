/*
 * Carries a drop of dye to its target in fixed steps, after a wait of 0.4 seconds. The flight is
 * worked out once in onStart from where the drop and its target are then, so a target that moves
 * later isn't followed in flight.
 */
#include "engine/level/flying_dye.h"

#include <algorithm>

#include "engine/core/jewel_pictures.h"
#include "platform/base/clock.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

namespace {

constexpr float dyeShootWaitTime = 0.4f;
constexpr float shortestFlight = 0.2f;

}  // namespace

DESCRIBE(FlyingDye) {
    c.field("speedX", &FlyingDye::speedX);
    c.field("dyeShootInterval", &FlyingDye::dyeShootInterval);
}

void FlyingDye::changeColor(PieceColor color) {
    if (auto* sprite = object().getInChildren<SpriteRenderer>())
        sprite->picture = JewelPictures::flyingDyePicture(color);
}

void FlyingDye::onEnable() {
    wait_ = dyeShootWaitTime;
    landed_ = false;
}

void FlyingDye::onStart() {
    targetPosition.z = object().position().z;
    const Vec3 way = targetPosition - object().position();
    // The least time also keeps the divisions below from a zero when the target is straight above
    // or below.
    time_ = shortestFlight;
    if (speedX > 0) time_ = std::max(time_, std::abs(way.x) / speedX);
    // 8 cells across at speed 8 take 1 second; with 2 cells up, gravity is -4 and the first speed
    // 4.
    gravity_ = -2 * std::abs(way.y) / (time_ * time_);
    speed_ = {way.x / time_, way.y > 0 ? -gravity_ * time_ : 0};
}

void FlyingDye::onFixedUpdate() {
    if (landed_) return;
    wait_ -= fixedStepTime;
    if (wait_ > 0) return;
    speed_.y += gravity_ * fixedStepTime;
    object().setPosition(object().position() + Vec3(speed_ * fixedStepTime));
    time_ -= fixedStepTime;
    if (time_ > 0) return;
    // Makes up for what the steps have missed.
    object().setPosition(targetPosition);
    landed_ = true;
    start(arrive());
}

Sequence FlyingDye::arrive() {
    co_await seconds(0.3);
    if (moveComplete) moveComplete();
}

}  // namespace engine
