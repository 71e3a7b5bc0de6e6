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

DESCRIBE(Do_VazeZirode2DUdirod) {
    using C = Do_VazeZirode2DUdirod;
    c.field("IsFollowUp", &C::IsFollowUp).field("IsOnCurrentObject", &C::IsOnCurrentObject);
    c.field("ObjectHeight", &C::ObjectHeight).field("FarFromTime", &C::FarFromTime);
    c.field("SortingOrder", &C::SortingOrder);
}

void Do_VazeZirode2DUdirod::onEnable() {
    if (Engine::Instance().engineConfig.GetInt("showShadow") != 1) return;
    source_ = IsOnCurrentObject ? object().get<SpriteRenderer>() : largestSprite(object());
    if (!source_) return;
    auto& shadow = createObject("ObjectShadow", &shadowRoot()).add<SpriteRenderer>();
    shadow.layer = SortingLayer::Effect;
    shadow.color = shadowColor;
    shadow_ = &shadow;
    if (ObjectHeight != 0) HeightZ = ObjectHeight;
    if (FarFromTime != 0) ShadowFarFromObject(FarFromTime, HeightZ);
    place();
}

void Do_VazeZirode2DUdirod::onDisable() {
    movement_.stop();
    if (shadow_) destroy(&shadow_->object());
    shadow_ = nullptr;
}

void Do_VazeZirode2DUdirod::place() {
    if (!shadow_ || !source_) return;
    const Object& from = source_->object();
    Object& shadow = shadow_->object();
    shadow.setActive(from.activeInTree());
    const float height = std::clamp(HeightZ, 0.01f, 4.0f);
    shadow.setPosition(from.position() + Vec3{0.4f * height, -0.4f * height});
    shadow.setRotation(IsFollowUp ? from.rotation() : 0);
    shadow.setLocalScale(from.worldScale() * (IsFollowUp ? 1 : 0.9f));
    shadow_->picture = source_->picture;
    shadow_->order = SortingOrder;
}

void Do_VazeZirode2DUdirod::moveHeight(float wait, float duration, float to) {
    movement_.stop();
    movement_ = change(*this, &Do_VazeZirode2DUdirod::HeightZ, to, duration).delay(wait).ease(Ease::linear);
}

void Do_VazeZirode2DUdirod::ShadowFarFromObject(float duration, float toscale) {
    if (duration <= 0) return;
    HeightZ = 0;
    moveHeight(0, duration, toscale);
}

void Do_VazeZirode2DUdirod::ShadowCloseToObject(float duration) {
    if (duration > 0) moveHeight(0, duration, 0);
}

void Do_VazeZirode2DUdirod::ShadowCloseToObject_Countdown(float flytime, float duration) {
    moveHeight(std::max(flytime - duration, 0.0f), duration, 0);
}

void Do_VazeZirode2DUdirod::ShadowFarFromObject_Startnow(float waittime, float duration) {
    HeightZ = 0;
    moveHeight(waittime, duration, 1);
}

}  // namespace engine
