#include "game/start/activity_data_event_receiver.h"

#include "game/events/winning_streak_data.h"
#include "game/live/live_event.h"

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
