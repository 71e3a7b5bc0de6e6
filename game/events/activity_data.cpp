#include "game/events/activity_data.h"

#include "engine/core/switch_type.h"

namespace game {

bool ActivityData::hasSeasonPass() const {
    using enum engine::GameEnum::switchType;
    return switchRuntimeMan.IsOpen(season) && Pass::of(season).isVip();
}

}  // namespace game
