#include "game/hud/boss_life_bar.h"

#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

DESCRIBE(BossLifeBar) { c.field("slider", &BossLifeBar::slider_).field("num", &BossLifeBar::num_); }

void BossLifeBar::show() {
    object().setActive(true);
    if (!showFirst || !showFirst()) object().setActive(false);
}

void BossLifeBar::showLife(Life life) {
    if (num_) num_->setText(concat(life.current, "/", life.most));
    if (auto* player = object().get<ClipPlayer>()) player->play("Light");
    if (!slider_ || life.most < 1) return;
    constexpr float time = 0.5f;
    slider_->setValue(float(life.before) / float(life.most));
    falling_.stop();
    falling_ =
        change(*slider_, &Slider::value, &Slider::setValue, float(life.current) / float(life.most), time);
}

}  // namespace game
