#include "engine/board/landing_place.h"

#include "engine/board/live_level.h"
#include "engine/core/hooks.h"
#include "engine/pieces/jewel.h"

namespace engine {

LandingPlace::LandingPlace(Board& board, Cell cell)
    : cell_(cell), piece_(board.jewelAt(cell.x, cell.y, true)), number_(++board.ejectIndex) {
    board.setReserved(cell.x, cell.y, true);
    if (!piece_) return;
    piece_->isEjecting = true;
    piece_->ejectIndex = number_;
}

void LandingPlace::release() {
    const int number = std::exchange(number_, 0);
    if (!number || !level_) return;
    level_->board.setReserved(cell_.x, cell_.y, false);
    // A piece that was cleared meanwhile is another one now.
    if (piece_ && piece_->ejectIndex == number) piece_->isEjecting = false;
}

}  // namespace engine
