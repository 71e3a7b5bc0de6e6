#include "engine/core/play_sound.h"
#include "game/events/snail_race/snail.h"

namespace game {

DESCRIBE(Snail) {
    using C = Snail;
    c.field("balloons", &C::balloons_).field("body", &C::body_);
    c.operation("Jump", &C::jump);
}

void Snail::setBalloons(int count) {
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

void Snail::play(std::string_view what) { body_->play(what); }
void Snail::rest() { body_->stop(); }

void Snail::jump() {
    if (canBeTapped) body_->play("BeClick");
}

}  // namespace game
