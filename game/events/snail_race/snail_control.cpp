#include "game/events/snail_race/snail_control.h"

#include "engine/core/play_sound.h"

namespace game {

DESCRIBE(SnailControl) {
    using C = SnailControl;
    c.field("balloons", &C::balloons_).field("body", &C::body_);
    c.operation("BeClick", &C::BeClick);
}

void SnailControl::SetBalloons(int count) {
    const int before = std::exchange(shown_, count);
    for (int i = 0; i < int(balloons_.size()); ++i) {
        ClipPlayer& balloon = *balloons_[size_t(i)];
        if (i < count) {
            balloon.object().setActive(true);
            if (balloon.playing("Pop")) balloon.play("Come");
        } else if (i < before && balloon.play("Pop")) {
            engine::playSound("BalloonPop");
        } else if (i < before || before < 0) {
            balloon.object().setActive(false);
        }
    }
}

void SnailControl::Play(std::string_view what) { body_->play(what); }
void SnailControl::Rest() { body_->stop(); }

void SnailControl::BeClick() {
    if (canBeClick) body_->play("BeClick");
}

}  // namespace game
