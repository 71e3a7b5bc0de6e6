// What happens when the player swaps two pieces or taps a power-up. The level controller has found the move
// allowed; here the pieces move, and it turns out what the move means. The sequences run on the controller.
#pragma once

#include "engine/pieces/kw_jewel.h"

namespace engine::SwipJewelUtil {

// It rests where the player sees it, and nobody holds it. Asked before either swap.
bool canBeSwapped(const Kw_Jewel& piece);
// With the glove two pieces change places whatever comes of it.
void Swipe(Kw_Jewel& jewel, Kw_Jewel& target, bool glove);
// Into an empty cell.
void SwipeOne(Kw_Jewel& jewel, KwVector2Int cell, bool glove);
Sequence TapOnePowerupJewel(LifeRef<Kw_Jewel> jewel);

}  // namespace engine::SwipJewelUtil
