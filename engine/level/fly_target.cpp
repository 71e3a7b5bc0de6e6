/*
 * Plays the clips of a collected thing: one as it is enabled, one on arrival after GemAni's wait,
 * and one that PlayEnd starts at once. In mini games the thing also fades and destroys itself, a
 * snake from the moment it is enabled, others when they arrive.
 */
#include "engine/level/fly_target.h"

#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(Kw_flyTarget_2Control) {
    using C = Kw_flyTarget_2Control;
    c.field("Ani", &C::Ani_).field("PlayAni", &C::PlayAni_).field("PlayAniName", &C::PlayAniName_);
    c.field("FlyTarget", &C::FlyTarget_).field("GemPic", &C::GemPic_).field("HideTime", &C::HideTime_);
}

void Kw_flyTarget_2Control::onEnable() {
    if (!Ani_) return;
    const bool snake = FlyTarget_ == "Snake";
    Ani_->play(snake ? "SnakeStart" : FlyTarget_ == "BirdCage" ? "bird1" : "flyTarget_7");
    if (snake) HideSelf();
}

void Kw_flyTarget_2Control::GemAni(float time) {
    // Without an arrival player nothing happens: no raise, no wait, no fade.
    if (!PlayAni_) return;
    raise(200);
    start(arrive(time));
}

Sequence Kw_flyTarget_2Control::arrive(float wait) {
    co_await seconds(wait);
    playArrival();
}

float Kw_flyTarget_2Control::PlayEnd(std::string_view clip) {
    // For the name "Gem" the clip "GemEnd" is looked for first, then the caller's clip in the
    // flying picture. With neither the answer is 0, so nobody waits.
    const std::string own = PlayAniName_ + "End";
    const bool hasOwn = PlayAni_ && PlayAni_->has(own);
    ClipPlayer* player = hasOwn ? PlayAni_.get() : Ani_.get();
    const std::string_view name = hasOwn ? std::string_view(own) : clip;
    if (!player || !player->has(name)) return 0;
    player->play(name);
    return player->length(name);
}

void Kw_flyTarget_2Control::playArrival() {
    if (PlayAni_) PlayAni_->play(PlayAniName_ + "Start");
    HideSelf();
}

void Kw_flyTarget_2Control::raise(int order) {
    if (GemPic_) {
        GemPic_->order += order;
        return;
    }
    // All by the same amount, so they keep their order among themselves.
    for (SpriteRenderer* sprite : object().getAllInChildren<SpriteRenderer>()) sprite->order += order;
}

void Kw_flyTarget_2Control::HideSelf() {
    if (!isMiniGame) return;
    for (SpriteRenderer* sprite : object().getAllInChildren<SpriteRenderer>())
        fadeTo(*sprite, 0, HideTime_).ease(Ease::linear);
    // After just as long as the fade takes, so it goes when it can't be seen any more.
    destroy(&object(), HideTime_);
}

}  // namespace engine
