// What a kind of power-up does when its piece is cleared. Each kind has a source in this folder, with a
// function that runs as a sequence on the piece, and a static object that names both:
//
//   const PowerUpEffect line(Kind::LINE, fireLine);
#pragma once

#include "engine/pieces/hit_args.h"
#include "platform/sequence/sequence.h"

namespace engine {

class PowerUpEffect {
  public:
    using Firing = platform::Sequence (*)(Jewel& piece, JewelHit hit);
    PowerUpEffect(GameEnum::PowerUpType kind, Firing firing);

    // None for a kind that breaks as plain pieces do.
    static Firing of(GameEnum::PowerUpType kind);
};

}  // namespace engine
