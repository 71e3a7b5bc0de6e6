// What happens when the player swaps two pieces or taps a power-up. The level controller has found the move
// allowed; here the pieces move, and it turns out what the move means. The sequences run on the controller.
#pragma once

#include "engine/pieces/jewel.h"

namespace engine::SwapRules {

// It rests where the player sees it, and nobody holds it. Asked before either swap.
bool canBeSwapped(const Jewel& piece);
// With the glove two pieces change places whatever comes of it.
void swap(Jewel& jewel, Jewel& target, bool glove);
// Into an empty cell, where it has to match or go off.
void moveToEmptyCell(Jewel& jewel, Cell cell);
Sequence tapPowerUp(LifeRef<Jewel> jewel);

}  // namespace engine::SwapRules
