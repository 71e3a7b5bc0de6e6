// Holds a claim on a piece for as long as it lives: kept by a sequence, it is given back also when that is
// cut short. A piece that has left the board meanwhile, and perhaps came back as another, is left alone.
//
//   const Claim flight(*target, &JewelClaims::missile);
#pragma once

#include <utility>

#include "engine/pieces/jewel.h"

namespace engine {

class Claim {
  public:
    Claim() = default;
    Claim(Jewel& piece, bool JewelClaims::*kind) : piece_(&piece), kind_(kind) { piece.claims.*kind = true; }
    Claim(Claim&& other) noexcept : piece_(std::exchange(other.piece_, nullptr)), kind_(other.kind_) {}
    Claim& operator=(Claim&& other) noexcept {
        release();
        piece_ = std::exchange(other.piece_, nullptr);
        kind_ = other.kind_;
        return *this;
    }
    ~Claim() { release(); }

    void release() {
        if (Jewel* piece = std::exchange(piece_, nullptr).get()) piece->claims.*kind_ = false;
    }

  private:
    LifeRef<Jewel> piece_;
    bool JewelClaims::*kind_ = nullptr;
};

}  // namespace engine
