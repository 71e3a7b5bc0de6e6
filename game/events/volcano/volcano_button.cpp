#include "game/events/volcano/volcano_button.h"

#include "game/events/volcano/volcano_data.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(VolcanoButton) {
    c.field("volcanoSlider", &VolcanoButton::volcanoSlider_).field("timeText", &VolcanoButton::timeText_);
}

void VolcanoButton::refresh() {
    constexpr float fullFrom = 7;  // of ten levels: what is left looks near
    const VolcanoData& trip = VolcanoData::instance();
    const bool runs = trip.state() == VolcanoRun::started;
    volcanoSlider_->setValue(runs ? std::min(float(trip.levelsWon) / fullFrom, 1.0f) : 0);
    timeText_->setText(shortTimeText(trip.secondsLeft()));
}

}  // namespace game
