// Where there is room for what spreads over a board by itself: ice, clouds, lawn and sewage.
#pragma once

#include "engine/board/board.h"

namespace game {

bool roomFor(engine::GameEnum::ItemType substance, const engine::Board& board, int column, int row);

// The same, on the screen that is shown.
bool roomInViewFor(engine::GameEnum::ItemType substance, const engine::Board& board, int column, int row);

}  // namespace game
