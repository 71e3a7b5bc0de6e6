// Pieces chosen at random for effects that land somewhere on the board: boosters, the bonus time, the idle
// shine.
#pragma once

#include "engine/rules/board_view.h"
#include "platform/base/random.h"

namespace engine {

// -1 when no piece will do.
BoardView::Index findRandomPlainPiece(const BoardView& board, platform::Random& random);
BoardView::Index findRandomPowerUpPiece(const BoardView& board, platform::Random& random);

// Up to `number` plain pieces that don't stand side by side where that can be had; one in four times two of
// them may.
CellList findPlainPiecesApart(const BoardView& board, int number, platform::Random& random);
// Up to `number` plain pieces: one from each stretch of the board from left to right, or from anywhere.
CellList findPlainPieces(const BoardView& board, int number, bool anywhere, platform::Random& random);

// The cells of a square around a centre that lie on the board. An even side counts as the next odd one.
CellList findSquareAround(const BoardView& board, Cell centre, int side);

}  // namespace engine
