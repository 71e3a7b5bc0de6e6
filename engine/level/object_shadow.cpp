#include "engine/level/object_shadow.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

constexpr Color shadowColor{0, 0, 0, 0.3f};

// All shadows lie in it, so that they don't go with what throws them.
Object& shadowRoot() {
    static Ref<Object> root;
    if (!root) {
        root = &createObject("Shadow");
        keepAcrossScenes(*root);
    }
    return *root;
}

// The one that takes the most room.
SpriteRenderer* largestSprite(const Object& object) {
    SpriteRenderer* largest = nullptr;
    const auto extent = [](const SpriteRenderer& sprite) {
        const Rect bounds = sprite.bounds();
        return bounds.w + bounds.h;
    };
    for (SpriteRenderer* sprite : object.getAllInChildren<SpriteRenderer>())
        if (sprite->picture && (!largest || extent(*sprite) > extent(*largest))) largest = sprite;
    return largest;
}

}  // namespace

DESCRIBE(ObjectShadow) {
    using C = ObjectShadow;
    c.field("turnsWithObject", &C::turnsWithObject).field("usesOwnPicture", &C::usesOwnPicture);
    c.field("startHeight", &C::startHeight).field("riseTime", &C::riseTime);
    c.field("sortingOrder", &C::sortingOrder);
}

void ObjectShadow::onEnable() {
    if (Engine::instance().engineConfig.getInt("showShadow") != 1) return;
    source_ = usesOwnPicture ? object().get<SpriteRenderer>() : largestSprite(object());
    if (!source_) return;
    auto& shadow = createObject("ObjectShadow", &shadowRoot()).add<SpriteRenderer>();
    shadow.layer = SortingLayer::Effect;
    shadow.color = shadowColor;
    shadow_ = &shadow;
    if (startHeight != 0) elevation = startHeight;
    if (riseTime != 0) moveAway(riseTime, elevation);
    place();
}

void ObjectShadow::onDisable() {
    movement_.stop();
    if (shadow_) destroy(&shadow_->object());
    shadow_ = nullptr;
}

void ObjectShadow::place() {
    if (!shadow_ || !source_) return;
    const Object& from = source_->object();
    Object& shadow = shadow_->object();
    shadow.setActive(from.activeInTree());
    const float height = std::clamp(elevation, 0.01f, 4.0f);
    shadow.setPosition(from.position() + Vec3{0.4f * height, -0.4f * height});
    shadow.setRotation(turnsWithObject ? from.rotation() : 0);
    shadow.setLocalScale(from.worldScale() * (turnsWithObject ? 1 : 0.9f));
    shadow_->picture = source_->picture;
    shadow_->order = sortingOrder;
}

void ObjectShadow::moveHeight(float wait, float duration, float to) {
    movement_.stop();
    movement_ = change(*this, &ObjectShadow::elevation, to, duration).delay(wait).ease(Ease::linear);
}

void ObjectShadow::moveAway(float duration, float toscale) {
    if (duration <= 0) return;
    elevation = 0;
    moveHeight(0, duration, toscale);
}

void ObjectShadow::approach(float duration) {
    if (duration > 0) moveHeight(0, duration, 0);
}

void ObjectShadow::approachAtEnd(float flyTime, float duration) {
    moveHeight(std::max(flyTime - duration, 0.0f), duration, 0);
}

void ObjectShadow::moveAwayAfter(float waitTime, float duration) {
    elevation = 0;
    moveHeight(waitTime, duration, 1);
}

}  // namespace engine
