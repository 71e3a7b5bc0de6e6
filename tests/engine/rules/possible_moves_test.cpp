#include "engine/rules/possible_moves.h"

#include <gmock/gmock.h>

#include "tests/engine/text_board.h"
#include "tests/heap_use.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// "kind: moving piece, partner, those that line up"
std::string describe(const MoveRecord& move) {
    return std::to_string(move.moveKind) + ": " +
           TextBoard::text(std::span(move.cells).first(size_t(move.length)));
}
std::vector<std::string> movesOf(const TextBoard& board, Cell cell) {
    std::vector<MoveRecord> moves;
    findMoves(board.view, cell, {}, moves);
    std::vector<std::string> texts;
    for (const MoveRecord& move : moves) texts.push_back(describe(move));
    return texts;
}
std::vector<std::string> hintsOf(const TextBoard& board, const MoveKinds& kinds = {}) {
    platform::Random random(1);
    std::vector<MoveRecord> moves;
    findHints(board.view, kinds, random, moves);
    std::vector<std::string> texts;
    for (const MoveRecord& move : moves) texts.push_back(describe(move));
    return texts;
}

constexpr Cell middle = {4, 4};

// Green but for the middle piece, which may move one step ahead, and pieces around its destination: so many
// steps further ahead and to the side.
TextBoard boardOfRed(Cell ahead, int mirror, const std::vector<Cell>& steps) {
    std::string text;  // each cell with a blank or line end after it
    for (int i = 1; i <= 81; ++i) text += i % 9 ? "g " : "g\n";
    const auto put = [&](Cell c) { text[size_t((8 - c.y) * 9 + c.x) * 2] = 'r'; };
    put(middle);
    for (Cell step : steps) {
        const Cell side = {ahead.y * step.y * mirror, ahead.x * step.y * mirror};
        put(middle + ahead + Cell{ahead.x * step.x, ahead.y * step.x} + side);
    }
    return TextBoard(text);
}

}  // namespace

// The red piece in the middle moves one step; the other red ones make the match. Each shape is tried in all
// four directions.
TEST(PossibleMoves, NamesTheMatchInEveryDirection) {
    const struct {
        const char* name;
        std::vector<Cell> red;  // to the destination: steps ahead, steps to the side
        int kind, length;
        bool first;  // the search for a first move finds it, too
    } shapes[] = {
        {"two ahead", {{1, 0}, {2, 0}}, 6, 4, true},
        {"two on one side", {{0, 1}, {0, 2}}, 6, 4, true},
        {"one on each side", {{0, 1}, {0, -1}}, 6, 4, true},
        {"two and one beside", {{0, 1}, {0, 2}, {0, -1}}, 4, 5, true},
        {"two on each side", {{0, 1}, {0, 2}, {0, -1}, {0, -2}}, 2, 6, true},
        {"five in a line, and two ahead", {{0, 1}, {0, 2}, {0, -1}, {0, -2}, {1, 0}, {2, 0}}, 2, 6, true},
        {"corner", {{1, 0}, {2, 0}, {0, 1}, {0, 2}}, 3, 6, true},
        {"tee", {{1, 0}, {2, 0}, {0, 1}, {0, -1}}, 3, 6, true},
        {"tee with a longer arm", {{1, 0}, {2, 0}, {0, 1}, {0, 2}, {0, -1}}, 3, 7, true},
        {"two ahead and one beside", {{1, 0}, {2, 0}, {0, 1}}, 6, 4, true},
        {"square", {{1, 0}, {0, 1}, {1, 1}}, 7, 5, true},
        {"square before four in a line", {{1, 0}, {1, 1}, {0, 1}, {0, 2}, {0, -1}}, 7, 5, true},
        {"one piece is no match", {{1, 0}}, 0, 0, false},
        {"a gap is no match", {{1, 0}, {0, 2}}, 0, 0, false},
    };
    for (const auto& shape : shapes)
        for (Cell ahead : {Cell{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
            for (int mirror : {1, -1}) {
                SCOPED_TRACE(testing::Message() << shape.name << " towards " << ahead.x << ',' << ahead.y);
                const TextBoard board = boardOfRed(ahead, mirror, shape.red);

                std::vector<MoveRecord> moves;
                findMoves(board.view, middle, {}, moves);
                std::erase_if(
                    moves, [&](const MoveRecord& m) { return m.cells[1] != BoardView::at(middle + ahead); });
                ASSERT_EQ(moves.size(), shape.kind ? 1u : 0u);
                if (shape.kind) {
                    EXPECT_EQ(moves[0].moveKind, shape.kind);
                    EXPECT_EQ(moves[0].length, shape.length);
                }
                EXPECT_EQ(findFirstMove(board.view, middle).length, shape.first ? 4 : 0);
            }
}

// To the right and left it is the upper one, up and down the left one.
TEST(PossibleMoves, OfTwoSquaresOneIsListed) {
    const struct {
        Cell ahead;
        const char* move;
    } cases[] = {{{1, 0}, "7: 4,4 5,4 6,4 5,5 6,5"},
                 {{-1, 0}, "7: 4,4 3,4 2,4 3,5 2,5"},
                 {{0, 1}, "7: 4,4 4,5 4,6 3,5 3,6"},
                 {{0, -1}, "7: 4,4 4,3 4,2 3,3 3,2"}};
    for (const auto& c : cases)
        EXPECT_THAT(movesOf(boardOfRed(c.ahead, 1, {{1, 0}, {0, 1}, {1, 1}, {0, -1}, {1, -1}}), middle),
                    testing::Contains(c.move));
}

TEST(PossibleMoves, WhatStopsASwap) {
    const struct {
        const char *name, *board;
        int moves;
    } cases[] = {
        {"nothing", "r g r r", 1},
        {"a rope between the two", "r| g r r", 0},
        {"a rope elsewhere", "r g| r| r", 1},
        {"the piece is locked", "r! g r r", 0},
        {"the piece can't match", "r= g r r", 0},
        {"the partner is locked", "r g! r r", 0},
        {"the partner can't match, but can be moved", "r g= r r", 1},
        {"no partner", "r . r r", 0},
        {"a cover over a piece of the line", "r g r~ r", 0},
        {"a piece of the line is out of view", "r g r r?", 0},
        {"a piece of the line that only can't be moved", "r g r! r", 1},
    };
    for (const auto& c : cases) {
        const TextBoard board(c.board);
        EXPECT_EQ(movesOf(board, {0, 0}).size(), size_t(c.moves)) << c.name;
        EXPECT_EQ(findFirstMove(board.view, {0, 0}).length, c.moves * 4) << c.name;
    }
    EXPECT_EQ(movesOf(TextBoard("r\nr\ng-\nr"), {0, 0}).size(), 1u);
    EXPECT_EQ(movesOf(TextBoard("r\nr\ng\nr-"), {0, 0}).size(), 0u);
}

TEST(PossibleMoves, AListThatIsKeptNeedsNoHeap) {
    const TextBoard board = boardOfRed({1, 0}, 1, {{1, 0}, {2, 0}, {0, 1}, {0, 2}});
    std::vector<MoveRecord> moves;
    const auto search = [&] {
        moves.clear();
        for (int column = 0; column < 9; ++column)
            for (int row = 0; row < 9; ++row) findMoves(board.view, {column, row}, {}, moves);
    };
    search();
    const uint64_t before = heapAllocations();
    search();
    EXPECT_EQ(heapAllocations() - before, 0u);
    EXPECT_FALSE(moves.empty());
}

TEST(PossibleMoves, PairsOfPowerUpsInTheirOrder) {
    const char* around =
        "g M g\n"
        "B %s L\n"
        "g L g";
    const auto with = [&](const char* middle) {
        std::string text = around;
        return TextBoard(text.replace(text.find("%s"), 2, middle));
    };
    EXPECT_THAT(movesOf(with("B"), {1, 1}),
                ElementsAre("1: 1,1 1,0", "1: 1,1 2,1", "1: 1,1 0,1", "1: 1,1 1,2"));
    EXPECT_THAT(movesOf(with("L"), {1, 1}),
                ElementsAre("1: 1,1 0,1", "1: 1,1 1,0", "1: 1,1 2,1", "1: 1,1 1,2"));
    EXPECT_THAT(movesOf(with("M"), {1, 1}),
                ElementsAre("1: 1,1 0,1", "1: 1,1 1,0", "1: 1,1 2,1", "1: 1,1 1,2"));
    EXPECT_EQ(describe(findFirstMove(with("B").view, {1, 1})), "0: 1,1 1,0");
}

TEST(PossibleMoves, APatternThatFailsLeavesItsPieces) {
    // The square would hold but for the cover; the line found next is shorter than what the square wrote.
    const TextBoard board(
        "g r g\n"
        "g r r~\n"
        "r g r");
    std::vector<MoveRecord> moves;
    findMoves(board.view, {0, 0}, {}, moves);
    ASSERT_EQ(moves.size(), 1u);
    EXPECT_EQ(moves[0].length, 4);
    EXPECT_EQ(TextBoard::text(std::span(moves[0].cells).first(6)), "0,0 1,0 1,1 1,2 2,1 -");
}

TEST(Hints, ComeByPriority) {
    const TextBoard board(
        "b p b p b W\n"
        "b p y b p L\n"
        "y y b y y b\n"
        "r g r r p g");
    std::string kinds;
    const auto hints = hintsOf(board);
    for (const std::string& hint : hints)
        if (kinds.empty() || kinds.back() != hint[0]) kinds += hint[0];
    EXPECT_EQ(kinds, "126") << "pairs of power-ups, five in a line, three in a line";
    EXPECT_EQ(hints[0], "1: 5,3 4,3");
    EXPECT_EQ(hints[1], "1: 5,3 5,2");
    EXPECT_EQ(describe(findHint(TextBoard("W L").view)), "0: 0,0 1,0");
}

TEST(Hints, ASquareIsListedButDoesNotCountAsAMove) {
    const TextBoard board(
        "r r! #\n"
        "r g r");
    EXPECT_EQ(findHint(board.view).length, 0);
    EXPECT_THAT(hintsOf(board), ElementsAre("7: 2,0 1,0 0,0 1,1 0,1"));
}

TEST(Hints, TheKindsOfTheAutomaticPlayerDecideTheOrder) {
    const TextBoard board(
        "r r g r r g\n"
        "y b r b y b\n"
        "b b y b p p");
    const auto isFive = testing::HasSubstr("2,1 2,2 ");
    EXPECT_THAT(hintsOf(board, {.fiveInLine = 5}).front(), isFive);
    EXPECT_THAT(hintsOf(board, {.fiveInLine = 6, .threeInLine = 2}).back(), isFive);
}

TEST(Hints, DyePiecesGoWithAnyNeighbour) {
    EXPECT_THAT(hintsOf(TextBoard("g D L")), ElementsAre("1: 1,0 2,0", "1: 1,0 0,0"));
    EXPECT_THAT(hintsOf(TextBoard("g= D! L")), ElementsAre());
    EXPECT_EQ(findHint(TextBoard("g r\nr g").view).length, 0);
}
