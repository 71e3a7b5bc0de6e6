#include "game/events/sales.h"

#include <algorithm>

#include "game/config/tables.h"
#include "game/live/switches.h"
#include "game/shop/store.h"

namespace game {

bool Sales::rest() {
    const Switches& switches = Switches::instance();
    return std::ranges::any_of(Tables::instance().switchTable.activeFestivals(),
                               [&](const SwitchInfo* festival) { return switches.isOpen(festival->event); });
}

bool Sales::areOn() { return Store::current && !rest(); }

}  // namespace game
