#include "game/events/volcano/volcan_heads.h"

#include "engine/core/play_sound.h"
#include "platform/base/random.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(VolcanHeads) {
    c.field("headControl", &VolcanHeads::headControl_).field("buoy", &VolcanHeads::buoy_);
}

void VolcanHeads::SetIconAndFrame(int icon, int frame) {
    headControl_->Set(propsType(icon), propsType(frame));
}

void VolcanHeads::stand(Place place) {
    place_ = place;
    object().rect()->setAnchoredPosition(place.at);
    object().setLocalScale({place.scale, place.scale});
}

void VolcanHeads::appear() {
    object().setActive(false);
    chain().wait(Random::shared().range(0.1f, 0.5f)).call([self = Ref<VolcanHeads>(this)] {
        if (!self) return;
        self->object().setActive(true);
        self->object().get<ClipPlayer>()->play("VolcanoHead_Appear");
    });
}

void VolcanHeads::setWay(float share) {
    way_ = share;
    const auto& [from, to, bend] = flight_;
    stand(
        {bezier(Vec3(from.at), Vec3(bend), Vec3(to.at), share).xy(), std::lerp(from.scale, to.scale, share)});
}

Sequence VolcanHeads::fly(Place target, float time) {
    const Vec2 from = place_.at;
    const float height = 0.5f * (target.at - from).length() + 60;
    flight_ = {place_, target, {(from.x + target.at.x) / 2, std::max(from.y, target.at.y) + height}};
    way_ = 0;
    object().get<ClipPlayer>()->play("VolcanoHead_MoveReady");
    engine::playSound("VolcanoHeadTiaoSound", engine::SoundWay::repeat);
    co_await change(*this, &VolcanHeads::way, &VolcanHeads::setWay, 1, time);
}

Sequence VolcanHeads::EndAnim(Place target, bool pass, float delayTime) {
    if (delayTime > 0) co_await seconds(delayTime);
    diePos_ = place_;
    co_await start(fly(target, 0.45f));
    if (pass) {
        object().get<ClipPlayer>()->play("VolcanoHead_MoveArrive");
    } else {
        splash();
        sink();
    }
}

void VolcanHeads::sink() {
    buoy_->setActive(true);
    object().get<ClipPlayer>()->play("VolcanoHead_Die");
}

void VolcanHeads::splash() {
    Object& drops = *clone(Template("UI/Events/volcanoSplash"), object().parent());
    drops.rect()->setAnchoredPosition(place_.at);
    drops.setLocalScale({place_.scale, place_.scale});
    engine::playSound("VolcanoSplashSound", engine::SoundWay::repeat);
}

void VolcanHeads::DieNoAnim(Place target) {
    diePos_ = place_;
    stand(target);
    sink();
}

Sequence VolcanHeads::Revive() {
    splash();
    buoy_->setActive(false);
    co_await start(fly(diePos_, 0.6f));
    object().get<ClipPlayer>()->play("VolcanoHead_MoveArrive");
}

}  // namespace game
