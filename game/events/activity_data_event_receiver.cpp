#include "game/events/activity_data_event_receiver.h"

#include "game/events/live_event.h"
#include "game/events/winning_streak_data.h"

namespace game {

DESCRIBE(ActivityDataEventReceiver) {}

const engine::EventTable<ActivityDataEventReceiver> ActivityDataEventReceiver::events = {
    {"EVENT_ACTVITY_RESET",
     [](ActivityDataEventReceiver&, const engine::Payload&) {
         LiveEvent::wipe();
         WinningStreakData::Instance().curWinningStreak.reset();
     }},
};

}  // namespace game
