#include "game/live/event_time_text.h"

#include "engine/core/feature.h"
#include "game/live/features.h"
#include "game/ui/time_text.h"
#include "platform/drawing/text.h"

namespace game {

DESCRIBE(EventTimeText) { c.field("event", &EventTimeText::event); }

void EventTimeText::showOver() {
    setEnabled(false);
    object().get<Text>()->setText(timeAsText(0));
}

void EventTimeText::onStart() {
    type_ = engine::enumByName<engine::GameEnum::Feature>(event).value_or(type_);
}

void EventTimeText::onUpdate() {
    const int left = Features::instance().secondsLeft(type_);
    if (std::exchange(shown_, left) != left) object().get<Text>()->setText(timeAsText(left));
}

}  // namespace game
