#include "game/events/loop_level_data.h"

#include "game/events/activity_data.h"
#include "game/events/live_event.h"

namespace game {

namespace {

void beginAnew() { ActivityData::Instance().loopLevelData.Reset(); }

const LiveEvent loopLevels(LiveEvent::switchType::loopLevel, {.newPeriod = beginAnew, .wiped = beginAnew});

}  // namespace

}  // namespace game
