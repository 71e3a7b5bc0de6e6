#include "game/events/piggy_bank/gold_pig_button.h"
#include "game/events/piggy_bank/gold_pig_data.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(GoldPigButton) {
    using C = GoldPigButton;
    c.field("coinSlider", &C::coinSlider_).field("percentText", &C::percentText_);
}

void GoldPigButton::refresh() {
    const GoldPigData& bank = GoldPigData::instance();
    if (!filling_.running()) show(bank.savings - bank.justGained);
}

void GoldPigButton::landed() {
    GoldPigData& bank = GoldPigData::instance();
    const int before = bank.savings - std::exchange(bank.justGained, 0);
    filling_ = countTo(object(), before, bank.savings, 0.4f, [this](int coins) { show(coins); });
}

void GoldPigButton::show(int coins) {
    const float share = GoldPigData::instance().share(coins);
    coinSlider_->setValue(share);
    percentText_->setText(concat(int(share * 100), "%"));
}

}  // namespace game
