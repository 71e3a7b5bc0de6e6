// Keeps a piece, or two, from falling, matching and being moved otherwise while it changes places. Sequences
// hold one for as long as the swap lasts.
#pragma once

#include <utility>

#include "engine/pieces/jewel.h"

namespace engine {

class SwapLock {
  public:
    explicit SwapLock(LifeRef<Jewel> jewel, LifeRef<Jewel> target = nullptr) : pieces_{jewel, target} {
        for (const LifeRef<Jewel>& piece : pieces_) {
            if (!piece) continue;
            piece->setAllowMove(false, true);
            piece->claims.swap = true;
        }
    }
    SwapLock(const SwapLock&) = delete;
    ~SwapLock() { release(); }

    void release() {
        for (LifeRef<Jewel>& held : pieces_)
            if (Jewel* piece = std::exchange(held, nullptr).get()) {
                piece->setAllowMove(true, true);
                piece->claims.swap = false;
            }
    }

  private:
    LifeRef<Jewel> pieces_[2];
};

}  // namespace engine
