// The button of a level, by how far the player is and how hard the level is. The map's road has them, and
// what else shows levels in a row.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/assets/asset.h"

namespace game {

enum class MAP_LEVEL_STATUS { LOCKED = 0, CURRENT = 1, OPENED = 2 };

platform::Picture levelPicture(MAP_LEVEL_STATUS status, engine::GameEnum::levelDifficulty difficulty);

}  // namespace game
