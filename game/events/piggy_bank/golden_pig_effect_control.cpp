#include "game/events/piggy_bank/golden_pig_effect_control.h"

#include "game/events/piggy_bank/gold_pig_data.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(GoldenPigEffectControl) {
    using C = GoldenPigEffectControl;
    c.field("coinSlider", &C::coinSlider_).field("percentText", &C::percentText_);
}

void GoldenPigEffectControl::refresh() {
    const GoldPigData& bank = GoldPigData::Instance();
    if (!filling_.running()) show(bank.curCoin - bank.justGained);
}

void GoldenPigEffectControl::landed() {
    GoldPigData& bank = GoldPigData::Instance();
    const int before = bank.curCoin - std::exchange(bank.justGained, 0);
    filling_ = countTo(object(), before, bank.curCoin, 0.4f, [this](int coins) { show(coins); });
}

void GoldenPigEffectControl::show(int coins) {
    const float share = GoldPigData::Instance().share(coins);
    coinSlider_->setValue(share);
    percentText_->setText(concat(int(share * 100), "%"));
}

}  // namespace game
