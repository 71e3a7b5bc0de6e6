// How many items of each kind the level has had, has on the board and has in the air. Spawners and obstacles
// keep to their limits by it.
#pragma once

#include "engine/core/game_enum.h"

namespace engine::ItemStatistics {

// `value` is the power-up of a jewel, 10 for a bubble of changing colours; other kinds count as one.
int keyOf(GameEnum::ItemType kind, int value);

int countOnBoard(GameEnum::ItemType kind, int value);
int countInLevel(GameEnum::ItemType kind, int value);
int countInAir(GameEnum::ItemType kind, int value);
void changeCountOnBoard(GameEnum::ItemType kind, int delta, int value);
void changeCountInLevel(GameEnum::ItemType kind, int delta, int value);
void changeCountInAir(GameEnum::ItemType kind, int delta, int value);

void countBoard();  // counts the board again

}  // namespace engine::ItemStatistics
