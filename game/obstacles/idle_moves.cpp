#include "game/obstacles/idle_moves.h"

#include "game/obstacles/look_chance.h"

namespace game {

DESCRIBE(IdleMoves) {
    using C = IdleMoves;
    c.field("clips", &C::clips_).field("every", &C::every_).field("rest", &C::rest_);
    c.field("chance", &C::chance_);
}

float IdleMoves::draw(Vec2 range) { return lookChance().range(range.x, range.y); }

void IdleMoves::onEnable() {
    player_ = object().get<ClipPlayer>();
    left_ = draw(every_);
}

void IdleMoves::onUpdate() {
    if ((left_ -= frameTime) > 0) return;
    left_ = draw(every_);
    if (clips_.empty() || !player_ || player_->playing() || lookChance().range(0.0f, 1.0f) > chance_) return;
    player_->play(clips_[size_t(lookChance().range(0, int(clips_.size())))]);
    if (rest_.y > 0) left_ = draw(rest_);
}

}  // namespace game
