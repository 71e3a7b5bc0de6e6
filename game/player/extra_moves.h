// Goods that are moves. They are worth something only in a running level.
#pragma once

#include "engine/core/game_enum.h"

namespace game {

int movesOf(engine::GameEnum::GoodsType good);                     // 0 for goods of other kinds
void addMovesOf(engine::GameEnum::GoodsType good, int count = 1);  // to the running level, which is reported

}  // namespace game
