// The shapes that make a power-up when pieces of one colour lie in them, sought around one cell. The refill
// planner looks for them among the cells that are still to be filled.
#pragma once

#include <functional>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine {

// `usable` tells which cells may belong to the shape; the one it is anchored on is taken for granted. Empty
// when there is none, and for kinds that no shape makes.
std::vector<Cell> findDropShape(GameEnum::PowerUpType kind, Cell anchor,
                                const std::function<bool(Cell)>& usable);

}  // namespace engine
