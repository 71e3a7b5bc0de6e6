#include "game/events/sales.h"

#include <algorithm>

#include "engine/core/stored_value.h"
#include "game/config/feature_table.h"
#include "game/config/tables.h"
#include "game/live/features.h"
#include "game/player/game_day.h"
#include "game/shop/store.h"

namespace game {

bool Sales::rest() {
    const Features& switches = Features::instance();
    return std::ranges::any_of(Tables::instance().featureTable.activeFestivals(),
                               [&](const FeatureInfo* festival) { return switches.isOpen(festival->event); });
}

static engine::Stored<std::string> daySeen{"sale_seen_on"};

bool Sales::comeToday() { return !isToday(daySeen.get()); }
void Sales::noteSeen() { daySeen = todayKey(); }

bool Sales::areOn() { return Store::current && !rest(); }

}  // namespace game
