#include "game/events/snail_race/snail_control.h"

#include "engine/core/event_system.h"

namespace game {

DESCRIBE(SnailControl) {
    using C = SnailControl;
    c.field("balloons", &C::balloons_).field("body", &C::body_);
    c.operation("BeClick", &C::BeClick);
}

void SnailControl::SetBalloons(int count) {
    for (const Ref<ClipPlayer>& balloon : balloons_) {
        const bool stays = count-- > 0;
        Object& it = balloon->object();
        if (stays) {
            it.setActive(true);
        } else if (it.active() && !balloon->playing("Pop")) {
            if (!balloon->play("Pop")) it.setActive(false);  // out of sight
            engine::EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "BalloonPop");
        }
    }
}

void SnailControl::SetMoving(bool moving) {
    if (moving)
        body_->play("Move");
    else
        body_->stop();
}

void SnailControl::BeClick() {
    if (canBeClick) body_->play("BeClick");
}

}  // namespace game
