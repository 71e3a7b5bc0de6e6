#include "game/events/winning_streak_data.h"
#include "game/live/live_event.h"
#include "game/start/live_event_reset.h"
#include "platform/storage/json.h"

namespace game {

DESCRIBE(LiveEventReset) {}

const engine::EventTable<LiveEventReset> LiveEventReset::events = {
    {"EVENT_ACTVITY_RESET",
     [](LiveEventReset&, const engine::Payload&) {
         LiveEvent::wipe();
         WinningStreakData::instance().winsInARow.reset();
     }},
    {"EVENT_ACTVITY_DICT2INFO",
     [](LiveEventReset&, const engine::Payload& p) {
         if (const auto record = p[0].as<Json>()) LiveEvent::readFrom(*record);
     }},
};

}  // namespace game
