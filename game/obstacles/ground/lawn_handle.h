// Where lawn is and may grow. The engine decides which hits carry it, and asks here through its hooks; the
// LeavesSpread target counts the cells that have it.
#pragma once

#include "engine/board/level.h"

namespace game::LawnHandle {

int LeavesSpreadNum();  // cells with lawn
bool CanGrow(const engine::Level& level, int column, int row);
bool GetLeavesSpreadAtLocation(const engine::Level& level, int column, int row);  // and it can be carried on

void Connect();  // fills the engine's hooks

}  // namespace game::LawnHandle
