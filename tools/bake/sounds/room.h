// What lies around the instruments: echo and reverberation of a whole sound.
#pragma once

#include "tools/bake/sounds/synth.h"

namespace tools::sounds {

// Lengthens sounds that play once by what rings on; in loops it rings on into the beginning.
void addRoom(const Sound& sound, Samples& samples);

}  // namespace tools::sounds
