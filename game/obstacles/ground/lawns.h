// Where lawn is and may grow. The engine decides which hits carry it, and asks here through its hooks; the
// LeavesSpread target counts the cells that have it.
#pragma once

#include "engine/board/board.h"

namespace game::Lawns {

int lawnCount();  // cells with lawn
bool canGrow(const engine::Board& board, int column, int row);
bool leavesSpreadAt(const engine::Board& board, int column, int row);  // and it can be carried on

void connect();  // fills the engine's hooks

}  // namespace game::Lawns
