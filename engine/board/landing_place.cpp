#include "engine/board/landing_place.h"

#include "engine/board/level.h"
#include "engine/core/hooks.h"
#include "engine/pieces/jewel.h"

namespace engine {

LandingPlace::LandingPlace(Level& level, Cell cell)
    : cell_(cell),
      piece_(level.jewelAt(cell.x, cell.y, true)),
      number_(++BoardState::instance().ejectIndex),
      generation_(BoardState::instance().generation) {
    level.setReserved(cell.x, cell.y, true);
    if (!piece_) return;
    piece_->isEjecting = true;
    piece_->ejectIndex = number_;
}

void LandingPlace::release() {
    const int number = std::exchange(number_, 0);
    Level* level = BoardHooks::instance().level();
    if (!number || !level || generation_ != BoardState::instance().generation) return;
    level->setReserved(cell_.x, cell_.y, false);
    // A piece that was cleared meanwhile is another one now.
    if (piece_ && piece_->ejectIndex == number) piece_->isEjecting = false;
}

}  // namespace engine
