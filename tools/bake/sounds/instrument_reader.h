// Reads the lines of an instrument, each of which is a layer.
#pragma once

#include "tools/bake/sounds/words.h"

namespace tools::sounds {

Instrument readInstrument(const Block& block);

}  // namespace tools::sounds
