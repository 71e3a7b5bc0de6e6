/*
 * Reserves a cell and marks its piece, then undoes both; held_ is cleared before anything else, so
 * a repeated release or a moved-from object changes nothing.
 */
#include "engine/board/landing_place.h"

#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"

namespace engine {

LandingPlace::LandingPlace(Board& board, Cell cell) : cell_(cell), piece_(board.openJewelAt(cell.x, cell.y)) {
    board.setReserved(cell.x, cell.y, true);
    if (piece_) piece_->claims.landing = true;
}

void LandingPlace::release() {
    if (!std::exchange(held_, false) || !level_) return;
    level_->board.setReserved(cell_.x, cell_.y, false);
    if (piece_) piece_->claims.landing = false;
}

}  // namespace engine
