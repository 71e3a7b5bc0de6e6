#include <gtest/gtest.h>

#include "engine/rules/drop_route.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/random_pieces.h"
#include "engine/rules/throw_targets.h"
#include "tests/engine/text_board.h"

using namespace engine;
using platform::Random;

namespace {

std::string route(const char* text, Cell from) {
    const TextBoard board(text);
    CellList cells;
    findDropRoute(board.view, board.gravity, from, cells);
    return TextBoard::text(cells);
}

// Asks a gravity path about a board without teleporters.
struct Paths {
    TextBoard board;
    Cell spawner{-1, -1};

    auto look() const {
        return [this](const GravityLink& link) {
            const BoardView::Index cell = BoardView::at(link.cell());
            PathCell result;
            result.locked = board.view.has(cell, BoardView::cellLocked);
            result.piece = board.view.id[cell] != 0;
            result.spawner = link.cell() == spawner;
            return result;
        };
    }
    bool filled(int column, int row) const { return willPieceCome(board.link(column, row), look()); }
};

}  // namespace

TEST(DropRoute, StraightWhileItCan) {
    const struct {
        const char *name, *board;
        Cell from;
        const char* route;
    } cases[] = {
        {"down to the exit", "r\n.\n.\n.", {0, 3}, "0,2 0,1 0,0"},
        {"around a hole, on the left first",
         "g rx g\n"
         ". # .\n"
         ". . .",
         {1, 2},
         "0,1 2,1 0,0 2,0"},
        {"a rope stops the slide, too", ". r .\n. .- .\n. . .", {1, 2}, ""},
        {"a rope beside the way only stops one slide",
         ". rx .\n"
         ".| # .",
         {1, 1},
         "2,0"},
        {"off the board there is nothing", "r", {3, 3}, ""},
        {"round in a ring once",
         ".^ .>\n"
         ".< .",
         {0, 0},
         "0,1 1,1 1,0 0,0"},
        {"both ways where an arrow turns some aside",
         "r .>\n"
         ". .",
         {0, 1},
         "1,1 0,0 1,0"},
    };
    for (const auto& c : cases) EXPECT_EQ(route(c.board, c.from), c.route) << c.name;
}

TEST(GravityPath, OpenChains) {
    const Paths open{TextBoard(".\n.\n.")};
    EXPECT_TRUE(open.filled(0, 0)) << "new pieces come in at the top";
    const Paths waiting{TextBoard("r\n.\n.")};
    EXPECT_TRUE(waiting.filled(0, 0));
    const Paths cut{TextBoard("r\n.~\n.")};
    EXPECT_FALSE(cut.filled(0, 0));
    EXPECT_FALSE(cut.filled(5, 5));
}

// Arrows that lead back to where they began used to be walked for ever once the ring was empty.
TEST(GravityPath, ClosedRingsEnd) {
    const char* ring =
        ".^ .>\n"
        ".< .";
    const Paths empty{TextBoard(ring)};
    EXPECT_FALSE(empty.filled(0, 0));
    EXPECT_TRUE((Paths{TextBoard(ring), {1, 1}}.filled(0, 0))) << "a spawner feeds the ring";
}

TEST(ThrowTargets, TakeFreePlacesOnly) {
    const TextBoard board(
        "r L W\n"
        "r* .* r~\n"
        ". # g");
    Random random(1);
    const ThrowTargets all = findThrowTargets(board.view, 100, random);
    EXPECT_EQ(TextBoard::text(all.jewels).size(), std::string("0,2 2,0").size());
    EXPECT_TRUE(all.jewels.contains(BoardView::at(0, 2)) && all.jewels.contains(BoardView::at(2, 0)));
    EXPECT_EQ(TextBoard::text(all.emptyCells), "0,0");
    EXPECT_EQ(findThrowTargets(board.view, 2, random).size(), 2);
    EXPECT_EQ(findThrowTargets(board.view, -1, random).size(), 0);
}

TEST(ThrowTargets, AroundACellTheNearestOneCounts) {
    const struct {
        const char *name, *board;
        bool ontoPieces;
        const char* cell;
    } cases[] = {
        {"the cell itself", "r r r\nr r r\nr r r", false, "1,1"},
        {"left before right", "r r r\nr L r\nr r r", false, "0,1"},
        {"up before the corners", "r . r\nL L L\nr L r", false, "1,2"},
        {"a piece for what changes pieces", "r . r\nL L L\nr L r", true, "2,2"},
        {"not between the eight ways", "r L r L\nL L L L\nL L L L\nL L L L", false, "-"},
        {"none", "L L\nL L", false, "-"},
    };
    for (const auto& c : cases) {
        const TextBoard board(c.board);
        CellList found;
        const BoardView::Index cell = findThrowTargetAround(board.view, {1, 1}, c.ontoPieces);
        if (cell >= 0) found.add(cell);
        EXPECT_EQ(cell < 0 ? "-" : TextBoard::text(found), c.cell) << c.name;
    }
    TextBoard tall("r\nr\nL");
    tall.view.top = 0;
    EXPECT_EQ(findThrowTargetAround(tall.view, {0, 0}), -1) << "the rest is on another screen";
}

TEST(ThrowTargets, EntriesServeOnlyWhenTheRestIsTooSmall) {
    const TextBoard board("r g b\ny L L");
    const Cell entries[] = {{0, 1}, {1, 1}, {1, 1}, {2, 1}};  // a spawner may stand on an entry
    for (int seed = 0; seed < 20; ++seed) {
        Random random{uint64_t(seed)};
        EXPECT_EQ(TextBoard::text(findThrowTargetsOffEntries(board.view, 1, entries, random).jewels), "0,0");
        EXPECT_EQ(findThrowTargetsOffEntries(board.view, 3, entries, random).size(), 3);
        EXPECT_EQ(findThrowTargetsOffEntries(board.view, 9, entries, random).size(), 4);
    }
}

TEST(ThrowTargets, NearTheEntries) {
    const TextBoard board("L r\ng b\ny p");
    std::set<std::string> seen;
    for (int seed = 0; seed < 50; ++seed) {
        Random random{uint64_t(seed)};
        seen.insert(
            TextBoard::text(findThrowTargetsNearEntries(board.view, 2, board.entries, random).jewels));
    }
    EXPECT_EQ(seen, (std::set<std::string>{"1,2 0,1", "1,2 1,1"}))
        << "the nearest, then any of the next step";

    // On a ring of arrows every cell counts once, and the search ends.
    const TextBoard ring("r^ L>\nL< g");
    const GravityLink* const starts[] = {ring.link(0, 0), ring.link(0, 0), ring.link(0, 1)};
    Random random(1);
    EXPECT_EQ(findThrowTargetsNearEntries(ring.view, 9, starts, random).size(), 2);

    const TextBoard fork("L r>\ng L");
    EXPECT_EQ(findThrowTargetsNearEntries(fork.view, 9, fork.entries, random).size(), 2);
}

TEST(RandomPieces, OnlyPiecesThatWillDo) {
    const TextBoard board(
        "r+ r~ L\n"
        "W L~ .");
    Random random(1);
    std::set<BoardView::Index> plain, powerUps;
    for (int i = 0; i < 100; ++i) {
        plain.insert(findRandomPlainPiece(board.view, random));
        powerUps.insert(findRandomPowerUpPiece(board.view, random));
    }
    EXPECT_EQ(TextBoard::text(plain), "0,1 1,1");
    EXPECT_EQ(TextBoard::text(powerUps), "0,0 2,1");
    EXPECT_EQ(findPlainPiecesApart(board.view, 5, random).size(), 0);
    EXPECT_EQ(findPlainPieces(board.view, 5, false, random).size(), 0);
    EXPECT_EQ(findRandomPlainPiece(TextBoard("L .").view, random), -1);
}

TEST(RandomPieces, ApartWhereThatCanBeHad) {
    const TextBoard board("r g b y r g b y r");
    int touching = 0;
    for (int seed = 0; seed < 400; ++seed) {
        Random random{uint64_t(seed)};
        const CellList picked = findPlainPiecesApart(board.view, 2, random);
        ASSERT_EQ(picked.size(), 2);
        touching += std::abs(picked[0] - picked[1]) == 1;
    }
    EXPECT_GT(touching, 50);
    EXPECT_LT(touching, 150);  // one call in four
    Random random(1);
    EXPECT_EQ(findPlainPiecesApart(board.view, 20, random).size(), 9);
    EXPECT_EQ(findPlainPiecesApart(TextBoard("r g").view, 2, random).size(), 2);
}

TEST(RandomPieces, SpreadOverTheBoard) {
    const TextBoard board("r g b y r g b");
    for (int seed = 0; seed < 50; ++seed) {
        Random random{uint64_t(seed)};
        const CellList picked = findPlainPieces(board.view, 3, false, random);
        ASSERT_EQ(picked.size(), 3);
        EXPECT_LE(BoardView::cell(picked[0]).x, 1);
        EXPECT_LE(BoardView::cell(picked[1]).x, 3);
        EXPECT_GE(BoardView::cell(picked[2]).x, 4);
        EXPECT_EQ(findPlainPieces(board.view, 7, true, random).size(), 7);
    }
}

TEST(RandomPieces, SquareAroundACell) {
    const TextBoard board("r g b y\nr g b y\nr g b y\nr g b y");
    EXPECT_EQ(TextBoard::text(findSquareAround(board.view, {0, 0}, 3)), "0,0 0,1 1,0 1,1");
    EXPECT_EQ(findSquareAround(board.view, {3, 3}, 5).size(), 9);
    EXPECT_EQ(findSquareAround(board.view, {3, 3}, 4).size(), 9);
}
