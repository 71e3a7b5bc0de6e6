// What scripts can read of the counts of this device.
#include "game/online/play_counts.h"
#include "platform/driver/driver.h"

namespace game {

static const platform::DriverValue printed("statistics", "", [](const platform::ScriptWords&) {
    return PlayCounts::instance().statistics();
});

}  // namespace game
