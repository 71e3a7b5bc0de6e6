#include "game/home/life.h"

#include "engine/core/configure.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(Life) {
    using C = Life;
    c.field("lifeText", &C::lifeText_).field("timerText", &C::timerText_).field("fullText", &C::fullText_);
    c.field("commonEffect", &C::commonEffect_).field("wuxianEffect", &C::wuxianEffect_);
    c.field("lifeAddBtn", &C::lifeAddBtn_).field("lifeTypeIcon", &C::lifeTypeIcon_);
    c.field("lifeRes", &C::lifeRes_);
}

void Life::SetDispalyLife() {
    if (!engine::VavaraZodadaData::Instance().GoldAddWait)
        lifeForDisplay_ = engine::Configure::Instance().life();
    show();
}

void Life::onUpdate() {
    engine::Configure& configure = engine::Configure::Instance();
    const double left = configure.timerInfinite() > 0 ? configure.timerInfinite() : configure.timer();
    if (secondOf(left) == shownSecond_) return;
    configure.UpdateLife();
    SetDispalyLife();
}

void Life::show() {
    const engine::Configure& configure = engine::Configure::Instance();
    const bool unlimited = configure.timerInfinite() > 0;
    const bool full = !unlimited && lifeForDisplay_ >= configure.GetMaxLife();
    const double left = unlimited ? configure.timerInfinite() : configure.timer();
    shownSecond_ = secondOf(left);
    lifeText_->setText(unlimited ? "" : std::to_string(lifeForDisplay_));
    timerText_->setText(full ? "" : timeText(left));
    fullText_->setActive(full);
    lifeAddBtn_->setActive(!unlimited && !full);
    wuxianEffect_->setActive(unlimited);
    commonEffect_->setActive(!unlimited);
    lifeTypeIcon_->picture = lifeRes_[unlimited ? 2 : full ? 1 : 0];
}

}  // namespace game
