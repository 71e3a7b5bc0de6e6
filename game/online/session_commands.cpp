// What scripts can read of the counts of this device.
#include "game/online/session_manager.h"
#include "platform/driver/driver.h"

namespace game {

static const platform::DriverValue printed("statistics", "", [](const platform::ScriptWords&) {
    return SessionManager::Instance().statistics();
});

}  // namespace game
