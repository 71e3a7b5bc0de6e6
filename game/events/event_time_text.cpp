#include "game/events/event_time_text.h"

#include "game/events/activity_data.h"
#include "game/ui/time_text.h"
#include "platform/drawing/text.h"

namespace game {

DESCRIBE(EventTimeText) { c.field("event", &EventTimeText::event); }

void EventTimeText::showOver() {
    setEnabled(false);
    object().get<Text>()->setText(ChangeTimeToString(0));
}

void EventTimeText::onUpdate() {
    const auto type = engine::enumByName<engine::GameEnum::switchType>(event);
    const int left = type ? ActivityData::Instance().switchRuntimeMan.GetActivityCloseTime(*type) : 0;
    if (std::exchange(shown_, left) != left) object().get<Text>()->setText(ChangeTimeToString(left));
}

}  // namespace game
