/*
 * Moves objects frame by frame by the game's clock. Either flight can outlive what it moves, so
 * the references are checked again after each wait before they are used.
 */
#include "engine/level/flights.h"
#include "engine/level/object_shadow.h"
#include "platform/base/clock.h"
#include "platform/motion/curve.h"
#include "platform/scene/world.h"

namespace engine::Flights {

Sequence flyTo(Ref<Object> object, Vec3 target, float time, MoveComplete callback, Vec2 targetScale) {
    if (!object || !object->activeInTree()) co_return;
    constexpr float slowness = 1.6f;
    const Vec3 from = object->localPosition();
    const Vec2 scale = object->localScale();
    // Each coordinate passes its start plus 1 at 40% of the time, whichever way the target lies:
    // from 0 to 5 it goes through 1, from 0 to -3 it first goes up to 1, then back.
    const auto bow = [time](float start, float end) {
        return Curve{{0, start}, {0.4f * time, start + 1, Curve::Tangent::smooth}, {time, end}};
    };
    const Curve x = bow(from.x, target.x), y = bow(from.y, target.y);
    const Curve scaleX{{0, scale.x}, {time, targetScale.x}}, scaleY{{0, scale.y}, {time, targetScale.y}};
    // The shadow needs real seconds: a time of 0.5 takes 0.8.
    if (auto* shadow = object->get<ObjectShadow>()) shadow->approachAtEnd(slowness * time, 0.15f);

    const double start = gameClock().now();
    for (float progress = 0; !reached(progress, time);) {
        if (!object) co_return;
        progress = float(gameClock().now() - start) / slowness;
        object->setLocalPosition({x.at(progress), y.at(progress)});
        object->setLocalScale({scaleX.at(progress), scaleY.at(progress)});
        co_await nextFrame();
    }
    if (!object) co_return;
    object->setActive(false);
    if (callback) callback();
}

Sequence flyTo(Ref<Object> object, Ref<Object> target, float time, MoveComplete callback) {
    const Vec3 from = object->position();
    // Fixed at the start, while the end of the curve follows the target. The curve doesn't touch
    // this point: halfway it is 1 above the middle, not 2.
    const Vec3 over = (from + target->position()) * 0.5f + Vec3{0, 2};
    const double start = gameClock().now();
    // If the target goes, the flight ends early where the object is.
    while (object && target && !reached(gameClock().now() - start, time)) {
        const float share = float(gameClock().now() - start) / time;
        object->setPosition(bezier(from, over, target->position(), share));
        co_await nextFrame();
    }
    if (!object) co_return;
    if (target) object->setPosition(target->position());
    co_await nextFrame();
    // Without a callback the object stays, and is the caller's to remove.
    if (!callback) co_return;
    destroy(object.get());
    // The object is already given up here, so the callback mustn't count on it.
    callback();
}

}  // namespace engine::Flights
