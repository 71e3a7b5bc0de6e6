// Makes levels easier for players who keep losing them.
#pragma once

namespace game {

// Gives the level that begins what its player has earned by losing, before it is dealt.
void helpAfterLosses();

}  // namespace game
