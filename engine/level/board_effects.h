// What the player sees, hears and feels when power-ups go off: beams, blasts and the light that runs over the
// cells. The hits are made by those who call this.
#pragma once

#include "engine/level/line_beam.h"

namespace engine::BoardEffects {

inline bool withoutDecorations = false;  // only their parts named "Core" show

// None when there is no template. Whoever sweeps the cells tells the beam where each side ends.
LineBeam* addLineBeams(Vec3 position, bool isHorizontal, bool soundOn);

// These end at the moment of the blast.
Sequence addBombExplosion(Vec3 position);  // with a fuse
Sequence addCombineBombExplosion(Vec3 position);
void addBlastPicture(Vec3 position);  // at once

void soundCombo(int match);  // each of a cascade a step higher

}  // namespace engine::BoardEffects
