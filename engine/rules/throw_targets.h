// Where obstacles throw things: plain pieces, which the thrown thing replaces, and empty cells, chosen at
// random, on the screen that is shown. The caller reserves what it gets, so that the next throw looks
// elsewhere.
#pragma once

#include <span>

#include "engine/rules/board_view.h"
#include "engine/rules/cell_chain.h"
#include "platform/base/random.h"

namespace engine {

struct ThrowTargets {
    CellList jewels;  // their pieces are to be replaced
    CellList emptyCells;

    int size() const { return jewels.size() + emptyCells.size(); }
    BoardView::Index first() const {  // -1 for none
        return !jewels.empty() ? jewels[0] : !emptyCells.empty() ? emptyCells[0] : BoardView::Index(-1);
    }
};

// Up to `number` targets anywhere on the board, or only pieces.
ThrowTargets findThrowTargets(const BoardView& board, int number, platform::Random& random,
                              bool ontoPieces = false);
// The same, but cells where new pieces enter serve only when there are too few others.
ThrowTargets findThrowTargetsOffEntries(const BoardView& board, int number, std::span<const Cell> entries,
                                        platform::Random& random);
// As near to the entries as possible, by steps along the gravity chains.
ThrowTargets findThrowTargetsNearEntries(const BoardView& board, int number,
                                         std::span<const GravityLink* const> entries,
                                         platform::Random& random);
// The nearest one on the eight straight ways out of a cell, or the cell itself; -1 for none.
BoardView::Index findThrowTargetAround(const BoardView& board, Cell cell, bool ontoPieces = false);

}  // namespace engine
