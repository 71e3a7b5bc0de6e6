// Brings every sound to one loudness, below one peak, and cuts the silence off its end.
#pragma once

#include "tools/bake/sounds/synth.h"

namespace tools::sounds {

// Both in decibels: the loudest 0.4 s of a sound, and the highest sample. What plays together has room above
// it.
constexpr double commonLoudness = -17;
constexpr double highestPeak = -4;

void level(Samples& samples, double louder);

}  // namespace tools::sounds
