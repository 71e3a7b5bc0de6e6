// Keeps a piece, or two, from falling, matching and being moved otherwise while it changes places. Sequences
// hold one for as long as the swap lasts.
#pragma once

#include "engine/pieces/claim.h"

namespace engine {

class SwapLock {
  public:
    explicit SwapLock(LifeRef<Jewel> jewel, LifeRef<Jewel> target = nullptr) {
        for (const LifeRef<Jewel>& piece : {jewel, target}) {
            if (!piece) continue;
            claims_.emplace_back(*piece, &JewelClaims::held);
            claims_.emplace_back(*piece, &JewelClaims::swap);
        }
    }
    SwapLock(const SwapLock&) = delete;

    void release() { claims_.clear(); }

  private:
    std::vector<Claim> claims_;
};

}  // namespace engine
