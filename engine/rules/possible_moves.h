// Which swaps of a piece with a neighbour make a match or fire a pair of power-ups, and the hints drawn from
// them. One search stops at the first move and tells whether the board still has one; the other lists them
// all, each with its kind, for the hint hand and the automatic players.
#pragma once

#include <vector>

#include "engine/rules/match.h"
#include "platform/base/random.h"

namespace engine {

// The number by which each kind of move is known to the automatic players (SelfPlaySettings). 1 and 5 come
// first among hints, 6 last.
struct MoveKinds {
    int powerUpPair = 1, fiveInLine = 2, angle = 3, fourInLine = 4, threeInLine = 6, square = 7;
};

// True when the rules let the two neighbouring pieces change places.
bool canSwap(const BoardView& board, BoardView::Index a, BoardView::Index b);

// The first move of the cell's piece: a pair of power-ups or a line of three or more, but not a mere square.
// `length` is 0 when it has none.
MoveRecord findFirstMove(const BoardView& board, Cell cell);
// Appends every move of the cell's piece, at most one match for each direction.
void findMoves(const BoardView& board, Cell cell, const MoveKinds& kinds, std::vector<MoveRecord>& moves);

// The first move of the board, from its lower left cell on; `length` is 0 when there is none.
MoveRecord findHint(const BoardView& board);
// Every move of the board: pairs of power-ups, then those that make a power-up, shuffled, then lines of
// three. The same swap may come twice, once from each of its pieces.
void findHints(const BoardView& board, const MoveKinds& kinds, platform::Random& random,
               std::vector<MoveRecord>& hints);

}  // namespace engine
