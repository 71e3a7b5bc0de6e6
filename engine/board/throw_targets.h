// Where obstacles throw things: plain pieces, which the thrown thing replaces, and empty cells, chosen at
// random. The caller reserves what it gets, so that the next throw looks elsewhere.
#pragma once

#include <span>

#include "engine/board/board_view.h"
#include "engine/board/cell_chain.h"
#include "platform/base/random.h"

namespace engine {

struct ThrowTargets {
    CellList jewels;  // their pieces are to be replaced
    CellList emptyCells;

    int size() const { return jewels.size() + emptyCells.size(); }
};

// Up to `number` targets anywhere on the board.
ThrowTargets findThrowTargets(const BoardView& board, int number, platform::Random& random);
// The same, but cells where new pieces enter serve only when there are too few others.
ThrowTargets findThrowTargetsOffEntries(const BoardView& board, int number,
                                        std::span<const KwVector2Int> entries, platform::Random& random);
// As near to the entries as possible, by steps along the gravity chains.
ThrowTargets findThrowTargetsNearEntries(const BoardView& board, int number,
                                         std::span<const GravityInfo* const> entries,
                                         platform::Random& random);

}  // namespace engine
