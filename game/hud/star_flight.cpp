#include "game/hud/star_flight.h"

#include "engine/core/play_sound.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(StarFlight) {
    c.field("flightTime", &StarFlight::flightTime_).field("clip", &StarFlight::clip_);
    c.operation("FlyToHeader", &StarFlight::flyToHeader);
}

void StarFlight::init(int starNum, Object& slot) {
    starNum_ = starNum;
    star_ = &slot;
    object().setActive(true);
    if (clip_) clip_->play("StarFlyStart");
}

void StarFlight::flyToHeader() {
    if (!star_) return;
    moveTo(object(), star_->position().xy(), flightTime_).ease(Ease::inOutQuad).then([this] { arrive(); });
}

void StarFlight::arrive() {
    static constexpr std::string_view sounds[] = {"UI_Star1Sound", "UI_Star2Sound", "UI_Star3Sound"};
    if (clip_) clip_->play("StarFlyEnd");
    if (star_) star_->setActive(true);
    engine::playSound(sounds[std::clamp(starNum_, 1, 3) - 1]);
}

}  // namespace game
