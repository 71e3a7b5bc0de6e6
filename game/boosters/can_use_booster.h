// Whether a booster would do anything where the player aims it, on the board's pieces and gaps.
#pragma once

#include "engine/core/booster.h"
#include "engine/core/cell.h"

namespace game {

// False for a hammer on an egg, unless its ground, a rope or an ice shell feels the blow, and for a row or
// column of such cells. The piece that refuses it shakes.
bool canUseBooster(engine::Booster booster, engine::Cell cell);

}  // namespace game
