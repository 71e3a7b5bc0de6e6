// What the player sees, hears and feels when power-ups go off: beams, blasts and the light that runs over the
// cells. The hits are made by those who call this.
#pragma once

#include "engine/level/line_effect_control.h"

namespace engine::KwGameEffect {

// None when there is no template. Whoever sweeps the cells tells the beam where each side ends.
LineEffectControl* AddSilverBeams(Vec3 position, bool isHorizontal, bool SoundOn);

// These end at the moment of the blast.
Sequence AddBombExplosion(Vec3 position);  // with a fuse
Sequence AddCombineBombExplosion(Vec3 position);
void AddBombExplosion_baozha(Vec3 position);  // at once

void vibrate(int kind = 2);

}  // namespace engine::KwGameEffect
