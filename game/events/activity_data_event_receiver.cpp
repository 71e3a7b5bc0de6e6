#include "game/events/activity_data_event_receiver.h"

#include "game/events/activity_data.h"
#include "game/events/live_event.h"

namespace game {

DESCRIBE(ActivityDataEventReceiver) {}

const engine::EventTable<ActivityDataEventReceiver> ActivityDataEventReceiver::events = {
    {"EVENT_ACTVITY_RESET",
     [](ActivityDataEventReceiver&, const engine::Payload&) {
         LiveEvent::wipe();
         ActivityData::Instance().winningStreakData.curWinningStreak.reset();
     }},
};

}  // namespace game
