#include "game/events/snail_race/snail_button_control.h"

#include "engine/core/switch_type.h"
#include "game/events/snail_race/snail_racing_conf.h"
#include "game/events/snail_race/snail_racing_data.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(SnailButtonControl) {
    using C = SnailButtonControl;
    c.field("snailRacingSlider", &C::snailRacingSlider_).field("timeText", &C::timeText_);
    c.field("snail", &C::snail_);
}

namespace {

// Of the way from one platform to the next; full at the top.
float shareAt(int step) {
    const SnailRacingInfo* race = SnailRacingData::Instance().CurSnailRacingInfo();
    const SnailRacingFloorInfo* floor = race ? race->GetCurFloorInfo(step) : nullptr;
    return floor ? float(step - floor->minCount) / float(floor->maxCount - floor->minCount) : 1;
}

}  // namespace

void SnailButtonControl::refresh() {
    const SnailRacingData& race = SnailRacingData::Instance();
    const SnailState shown = race.lastInfoForActvityBtnDisplay.value_or(race.state());
    snail_->SetBalloons(shown.balloonCount);
    if (!filling_.running()) snailRacingSlider_->setValue(shareAt(shown.floorIndex));
    const int left = SwitchRuntimeMan::Instance().GetActivityCloseTime(EventButton::switchType::snailRacing);
    timeText_->setText(left > 0 ? ConvertSecondsToFormat(left) : "");
}

void SnailButtonControl::landed() {
    SnailRacingData& race = SnailRacingData::Instance();
    race.lastInfoForActvityBtnDisplay.reset();
    const float share = shareAt(race.curFloorIndex);
    // On a platform it is full for a moment, and then begins anew.
    filling_ = change(*snailRacingSlider_, &Slider::value, &Slider::setValue, share > 0 ? share : 1, 0.5f);
}

}  // namespace game
