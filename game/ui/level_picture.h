// The button of a level, by how far the player is and how hard the level is. The map's road has them, and
// what else shows levels in a row.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/assets/asset.h"

namespace game {

enum class MapLevelStatus { locked = 0, current = 1, opened = 2 };

platform::Picture levelPicture(MapLevelStatus status, engine::GameEnum::LevelDifficulty difficulty);

}  // namespace game
