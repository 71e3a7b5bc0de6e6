#include "game/events/winning_streak_data.h"
#include "game/live/live_event.h"
#include "game/start/live_event_reset.h"

namespace game {

DESCRIBE(LiveEventReset) {}

const engine::EventTable<LiveEventReset> LiveEventReset::events = {
    {"EVENT_ACTVITY_RESET",
     [](LiveEventReset&, const engine::Payload&) {
         LiveEvent::wipe();
         WinningStreakData::instance().winsInARow.reset();
     }},
};

}  // namespace game
