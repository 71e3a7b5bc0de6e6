#include "game/hud/star_fly_control.h"

#include "engine/core/play_sound.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(StarFlyControl) {
    c.field("FlyTimes", &StarFlyControl::FlyTimes_).field("Ani", &StarFlyControl::Ani_);
    c.operation("FlyToHeader", &StarFlyControl::FlyToHeader);
}

void StarFlyControl::Init(int starNum, Object& slot) {
    starNum_ = starNum;
    StarObj_ = &slot;
    object().setActive(true);
    if (Ani_) Ani_->play("StarFlyStart");
}

void StarFlyControl::FlyToHeader() {
    if (!StarObj_) return;
    moveTo(object(), StarObj_->position().xy(), FlyTimes_).ease(Ease::inOutQuad).then([this] {
        OnCompleteEnd();
    });
}

void StarFlyControl::OnCompleteEnd() {
    static constexpr std::string_view sounds[] = {"UI_Star1Sound", "UI_Star2Sound", "UI_Star3Sound"};
    if (Ani_) Ani_->play("StarFlyEnd");
    if (StarObj_) StarObj_->setActive(true);
    engine::playSound(sounds[std::clamp(starNum_, 1, 3) - 1]);
}

}  // namespace game
