// What the last level brought to live events flies to their buttons on the map.
#pragma once

#include <span>

#include "engine/core/game_enum.h"

namespace game {

// Those among `collecting`, and festivals. Answers how many seconds it takes.
float showLevelDrops(std::span<const engine::GameEnum::Feature> collecting);

}  // namespace game
