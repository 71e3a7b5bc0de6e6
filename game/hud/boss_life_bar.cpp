#include "game/hud/boss_life_bar.h"

#include "platform/base/log.h"

namespace game {

DESCRIBE(BossLifeBar) { c.field("slider", &BossLifeBar::slider_).field("num", &BossLifeBar::num_); }

void BossLifeBar::show() {
    const std::optional<Life> boss = ofLevel ? ofLevel() : std::nullopt;
    object().setActive(boss.has_value());
    if (boss) showLife(*boss);
}

void BossLifeBar::showLife(Life life) {
    if (num_) num_->setText(concat(life.current, "/", life.most));
    if (slider_) slider_->setValue(life.most > 0 ? float(life.current) / float(life.most) : 0);
}

}  // namespace game
