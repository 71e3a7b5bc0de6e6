#include "game/events/snail_race/snail_button.h"

#include "engine/core/feature.h"
#include "game/events/snail_race/snail_race_data.h"
#include "game/events/snail_race/snail_race_table.h"
#include "game/live/features.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(SnailButton) {
    using C = SnailButton;
    c.field("way", &C::way_).field("timeText", &C::timeText_);
    c.field("snail", &C::snail_);
}

namespace {

// Of the way from one platform to the next; full at the top.
float shareAt(int step) {
    const SnailRaceInfo* race = SnailRaceData::instance().currentRace();
    const SnailRaceFloorInfo* floor = race ? race->floorAhead(step) : nullptr;
    return floor ? float(step - floor->minCount) / float(floor->maxCount - floor->minCount) : 1;
}

}  // namespace

void SnailButton::refresh() {
    const SnailRaceData& race = SnailRaceData::instance();
    const SnailState shown = race.shownOnButton.value_or(race.state());
    snail_->setBalloons(shown.balloonCount);
    if (!filling_.running()) way_->setValue(shareAt(shown.floorIndex));
    const int left = Features::instance().secondsLeft(EventButton::Feature::snailRacing);
    timeText_->setText(left > 0 ? shortTimeText(left) : "");
}

void SnailButton::landed() {
    SnailRaceData& race = SnailRaceData::instance();
    race.shownOnButton.reset();
    const float share = shareAt(race.floorIndex);
    // On a platform it is full for a moment, and then begins anew.
    filling_ = change(*way_, &Slider::value, &Slider::setValue, share > 0 ? share : 1, 0.5f);
}

}  // namespace game
