#include "game/events/activity_data_event_receiver.h"

#include "game/events/activity_data.h"

namespace game {

using engine::GameEnum::switchType;

DESCRIBE(ActivityDataEventReceiver) {}

namespace {

using Receiver = ActivityDataEventReceiver;

// The records that begin anew with each period of their event.
void reset(switchType event) {
    ActivityData& data = ActivityData::Instance();
    if (event == switchType::tower) data.towerData.Reset();
    if (event == switchType::loopLevel) data.loopLevelData.Reset();
}

}  // namespace

const engine::EventTable<ActivityDataEventReceiver> ActivityDataEventReceiver::events = {
    {"EVENT_ACTVITY_RESET",
     [](Receiver&, const engine::Payload&) {
         reset(switchType::tower);
         reset(switchType::loopLevel);
         ActivityData::Instance().winningStreakData.curWinningStreak.reset();
     }},
    {"EVENT_REST_ACTIVITY_DATA", [](Receiver&, const engine::Payload& p) { reset(p[0].as<switchType>()); }},
};

}  // namespace game
