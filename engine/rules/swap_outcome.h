// What a swap of two neighbouring pieces brings at once, before anything falls: the cells that clear, and the
// power-up that they make. For players that weigh one move against another, so that hundreds of swaps are
// tried between two moves.
#pragma once

#include "engine/rules/match.h"
#include "platform/base/random.h"

namespace engine {

struct SwapOutcome {
    CellList cells;  // those of the swapped pieces' matches; empty when nothing matches
    GameEnum::PowerUpType powerUp{};
    BoardView::Index powerUpCell = -1;
};

// Tries swaps on a copy of the board. Nothing here touches the heap once it is made.
class SwapTrial {
  public:
    void setBoard(const BoardView& board) { board_ = board; }
    const BoardView& board() const { return board_; }
    // Whether the two may change places is the caller's matter.
    const SwapOutcome& swap(BoardView::Index a, BoardView::Index b);
    const SwapOutcome& outcome() const { return outcome_; }  // of the last swap

  private:
    void exchange(BoardView::Index a, BoardView::Index b);
    void addMatchOf(BoardView::Index cell);

    BoardView board_;
    MatchList matches_;
    SwapOutcome outcome_;
    platform::Random random_;  // a match of a swapped piece leaves nothing to chance
};

}  // namespace engine
