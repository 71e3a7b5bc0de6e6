#include "engine/board/landing_place.h"

#include "engine/board/level.h"
#include "engine/core/hooks.h"
#include "engine/pieces/jewel.h"

namespace engine {

LandingPlace::LandingPlace(Level& level, Cell cell)
    : cell_(cell),
      piece_(level.jewelAt(cell.x, cell.y, true)),
      generation_(BoardState::instance().generation) {
    level.setReserved(cell.x, cell.y, true);
    if (piece_) piece_->claims.landing = true;
}

void LandingPlace::release() {
    Level* level = BoardHooks::instance().level();
    if (!std::exchange(held_, false) || !level || generation_ != BoardState::instance().generation) return;
    level->setReserved(cell_.x, cell_.y, false);
    if (piece_) piece_->claims.landing = false;
}

}  // namespace engine
