#include "game/events/sales.h"

#include <algorithm>

#include "game/config/config_manager.h"
#include "game/live/switch_runtime_man.h"
#include "game/shop/store.h"

namespace game {

bool Sales::rest() {
    const SwitchRuntimeMan& switches = SwitchRuntimeMan::Instance();
    return std::ranges::any_of(
        ConfigManager::Instance().switchConfMan.GetFestivalInfo(),
        [&](const SwitchInfo* festival) { return switches.IsOpen(festival->ActivityID); });
}

bool Sales::areOn() { return Store::current && !rest(); }

}  // namespace game
