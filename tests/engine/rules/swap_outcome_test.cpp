#include "engine/rules/swap_outcome.h"

#include <gtest/gtest.h>

#include "tests/engine/text_board.h"
#include "tests/heap_use.h"

using namespace engine;

namespace {

// "line at 2,1: 0,1 1,1 2,1 3,1", or only the cells.
std::string describe(const SwapOutcome& outcome) {
    const std::string cells = TextBoard::text(outcome.cells);
    if (outcome.powerUpCell < 0) return cells;
    return std::string(enumName(outcome.powerUp)) + " at " +
           TextBoard::text(std::initializer_list{outcome.powerUpCell}) + ": " + cells;
}

}  // namespace

TEST(SwapOutcome, HasWhatBothPiecesClear) {
    const struct {
        const char *name, *board;
        Cell piece, partner;
        const char* expected;
    } cases[] = {
        {"nothing matches",
         "r g b\n"
         "g b r",
         {0, 0},
         {1, 0},
         ""},
        {"the piece that moves",
         "b r g\n"
         "r g r",
         {1, 1},
         {1, 0},
         "2,0 1,0 0,0"},
        {"its partner, too",
         "g r g\n"
         "r g r",
         {1, 1},
         {1, 0},
         "2,1 1,1 0,1 2,0 1,0 0,0"},
        {"four make a line where the piece arrives",
         "b b r b\n"
         "r r g r",
         {2, 1},
         {2, 0},
         "line at 2,0: 3,0 2,0 1,0 0,0"},
        {"a corner makes a bomb",
         "r b b\n"
         "r b b\n"
         "g r r\n"
         "r b g",
         {0, 0},
         {0, 1},
         "bomb at 0,1: 2,1 1,1 0,1 0,2 0,3"},
        {"what can't match now doesn't",
         "b r g\n"
         "r= g r",
         {1, 1},
         {1, 0},
         ""},
    };
    SwapTrial trial;
    for (const auto& c : cases) {
        const TextBoard board(c.board);
        trial.setBoard(board.view);
        EXPECT_EQ(describe(trial.swap(BoardView::at(c.piece), BoardView::at(c.partner))), c.expected)
            << c.name;
        EXPECT_EQ(trial.board().id, board.view.id) << c.name;
        EXPECT_EQ(trial.board().flags, board.view.flags) << c.name;
    }
}

TEST(SwapOutcome, NeedsNoHeap) {
    const TextBoard board(
        "g r g\n"
        "r g r");
    SwapTrial trial;
    const uint64_t before = heapAllocations();
    trial.setBoard(board.view);
    EXPECT_EQ(trial.swap(BoardView::at(1, 1), BoardView::at(1, 0)).cells.size(), 6);
    EXPECT_EQ(heapAllocations() - before, 0u);
}
