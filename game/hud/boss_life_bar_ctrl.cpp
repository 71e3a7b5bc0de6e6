#include "game/hud/boss_life_bar_ctrl.h"

#include "platform/base/log.h"

namespace game {

using engine::Payload;

DESCRIBE(BossLifeBarCtrl) {
    c.field("slider", &BossLifeBarCtrl::slider_).field("num", &BossLifeBarCtrl::num_);
}

const engine::EventTable<BossLifeBarCtrl> BossLifeBarCtrl::events = {
    {"EVENT_CHANGE_BOSS_LIFE",
     [](BossLifeBarCtrl& bar, const Payload& p) {
         bar.UpdatePercent({p[0].asInt(), p[1].asInt()});
     }},
};

void BossLifeBarCtrl::Show() {
    const std::optional<Life> boss = ofLevel ? ofLevel() : std::nullopt;
    object().setActive(boss.has_value());
    if (boss) UpdatePercent(*boss);
}

void BossLifeBarCtrl::UpdatePercent(Life life) {
    if (num_) num_->setText(concat(life.current, "/", life.most));
    if (slider_) slider_->setValue(life.most > 0 ? float(life.current) / float(life.most) : 0);
}

}  // namespace game
