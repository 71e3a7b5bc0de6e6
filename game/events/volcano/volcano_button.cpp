#include "game/events/volcano/volcano_button.h"

#include "game/events/volcano/volcano_data.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(VolcanoButton) {
    c.field("Volcanoslider", &VolcanoButton::Volcanoslider_).field("timeText", &VolcanoButton::timeText_);
}

void VolcanoButton::refresh() {
    constexpr float fullFrom = 7;  // of ten levels: what is left looks near
    const VolcanoData& trip = VolcanoData::Instance();
    const bool runs = trip.ActivityState() == VolcanoRun::Started;
    Volcanoslider_->setValue(runs ? std::min(float(trip.PassLevel) / fullFrom, 1.0f) : 0);
    timeText_->setText(ConvertSecondsToFormat(trip.lastTime()));
}

}  // namespace game
