#include "engine/rules/match_finder.h"

#include <gtest/gtest.h>

#include "tests/engine/text_board.h"

using namespace engine;
using GameEnum::MatchForm;

namespace {

std::string describe(const MatchList& list) {
    std::string text;
    for (int i = 0; i < list.length; ++i) text += TextBoard::text(list.matches[i].cells) + "\n";
    return text;
}

}  // namespace

TEST(MatchFinder, FindsRunsAndSquaresInTheirOrder) {
    const struct {
        const char *name, *board, *matches;
    } cases[] = {
        {"rows are read from the right", "r r r b b b", "5,0 4,0 3,0\n2,0 1,0 0,0\n"},
        {"upper rows first, then columns from the left",
         "r r r\n"
         "r g b\n"
         "r y y",
         "2,2 1,2 0,2\n0,0 0,1 0,2\n"},
        {"a colour bomb or power-up parts a run", "r r W r r r L r r", "5,0 4,0 3,0\n"},
        {"colourless power-ups never match", "L B M\nB L B", ""},
        {"pieces that can't match now part a run", "r r r= r r r/ r r r?", ""},
        {"each square of a block",
         "r r r\n"
         "r r r",
         "2,1 1,1 0,1\n2,0 1,0 0,0\n0,0 0,1 1,1 1,0 2,1\n1,0 1,1 2,1 2,0 0,1 0,0\n"},
        {"a square takes in runs of three but for the match found last",
         "r r r\n"
         "g r r\n"
         "y b b",
         "2,2 1,2 0,2\n1,1 1,2 2,2 2,1\n"},
    };
    MatchList list;
    for (const auto& c : cases) {
        findAllMatches(TextBoard(c.board).view, list);
        EXPECT_EQ(describe(list), c.matches) << c.name;
    }
}

TEST(MatchFinder, FindsOnlyMatchesThroughACell) {
    const TextBoard board(
        "b y y y p\n"
        "b r r g g\n"
        "b r r g g");
    MatchList list;
    findMatchesAt(board.view, {0, 1}, list);
    EXPECT_EQ(describe(list), "0,0 0,1 0,2\n");
    findMatchesAt(board.view, {2, 1}, list);
    EXPECT_EQ(describe(list), "1,0 1,1 2,1 2,0\n");
    findMatchesAt(board.view, {4, 2}, list);
    EXPECT_EQ(describe(list), "");
    findMatchesAt(board.view, {5, 0}, list);
    EXPECT_EQ(describe(list), "");
}

// The match that clears, and the power-up it leaves behind.
TEST(MatchFinder, ChoosesTheBestMatch) {
    const struct {
        const char *name, *board;
        Cell swapped;
        const char *powerUp, *cell, *cells;
        MatchForm form;
        bool isHave;
    } cases[] = {
        {"three in a line make nothing",
         "g r r r b",
         {1, 0},
         "none",
         "-1,-1",
         "3,0 2,0 1,0",
         MatchForm::horizontal,
         true},
        {"four make a line where the swapped piece is",
         "r r r r b",
         {1, 0},
         "line",
         "1,0",
         "3,0 2,0 1,0 0,0",
         MatchForm::horizontal,
         true},
        {"a piece elsewhere leaves the line without a place",
         "r r r r b",
         {4, 0},
         "line",
         "-1,-1",
         "3,0 2,0 1,0 0,0",
         MatchForm::horizontal,
         false},
        {"five make a colour bomb on the third found",
         "r r r r r r",
         {0, 0},
         "colorBomb",
         "3,0",
         "5,0 4,0 3,0 2,0 1,0 0,0",
         MatchForm::horizontal,
         true},
        {"also when another run crosses them",
         "r g g g g\n"
         "r y b y b\n"
         "r r r r r",
         {0, 0},
         "colorBomb",
         "2,0",
         "4,0 3,0 2,0 1,0 0,0 0,1 0,2",
         MatchForm::horizontal,
         true},
        {"crossing runs make a bomb where they meet",
         "r g b\n"
         "r y g\n"
         "r r r",
         {2, 0},
         "bomb",
         "0,0",
         "2,0 1,0 0,0 0,1 0,2",
         MatchForm::other,
         true},
        {"a square makes a missile and takes the line beside it",
         "r r g\n"
         "r r r",
         {1, 1},
         "missile",
         "1,1",
         "0,0 0,1 1,1 1,0 2,0",
         MatchForm::other,
         true},
        {"four in a line come before a square",
         "b b r r r r\n"
         "b b g y g y",
         {2, 1},
         "line",
         "2,1",
         "5,1 4,1 3,1 2,1",
         MatchForm::horizontal,
         true},
        {"crossing runs win over a square, and count as found by chance",
         "b b r g y\n"
         "b b r y g\n"
         "g y r r r",
         {2, 0},
         "bomb",
         "2,0",
         "4,0 3,0 2,0 2,1 2,2",
         MatchForm::other,
         false},
    };
    MatchList list;
    platform::Random random(1);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const TextBoard board(c.board);
        findAllMatches(board.view, list);
        const MatchRecord* best =
            findBestMatch(board.view, TextBoard::id(c.swapped.x, c.swapped.y), 0, list, random);
        ASSERT_TRUE(best);
        EXPECT_EQ(enumName(best->powerUp), c.powerUp);
        EXPECT_EQ(std::to_string(best->powerUpColumn) + ',' + std::to_string(best->powerUpRow), c.cell);
        EXPECT_EQ(best->powerUpId,
                  best->powerUpColumn < 0 ? 0 : TextBoard::id(best->powerUpColumn, best->powerUpRow));
        EXPECT_EQ(TextBoard::text(best->cells), c.cells);
        EXPECT_EQ(best->matchForm, c.form);
        EXPECT_EQ(best->holdsSwapped, c.isHave);
    }
}

TEST(MatchFinder, WithoutASwapThePowerUpAppearsOnAnInnerPiece) {
    MatchList list;
    platform::Random random(1);
    for (const auto& [text, allowed] :
         {std::pair{"r r r r", " 2,0 1,0"}, std::pair{"r r\nr r", " 0,0 0,1 1,1"}}) {
        const TextBoard board(text);
        std::set<std::string> seen;
        for (int i = 0; i < 100; ++i) {
            findAllMatches(board.view, list);
            const MatchRecord* best = findBestMatch(board.view, 0, 0, list, random);
            EXPECT_TRUE(best->withoutSwap);
            seen.insert(' ' +
                        TextBoard::text(std::array{BoardView::at(best->powerUpColumn, best->powerUpRow)}));
        }
        for (const std::string& cell : seen)
            EXPECT_NE(std::string(allowed).find(cell), std::string::npos) << cell;
        EXPECT_EQ(seen.size(), std::string(allowed).size() / 4);
    }
}

TEST(MatchFinder, NoMatchOnASettledBoard) {
    MatchList list;
    platform::Random random(1);
    const TextBoard board("r g\ng r");
    findAllMatches(board.view, list);
    EXPECT_FALSE(findBestMatch(board.view, 1, 2, list, random));
}

// One colour all over the largest board gives the most matches there can be.
TEST(MatchFinder, TheFullestBoardFits) {
    std::string text;
    for (int row = 0; row < GameDefine::maxRows; ++row) text += "r r r r r r r r r\n";
    const TextBoard board(text);
    MatchList list;
    platform::Random random(1);
    findAllMatches(board.view, list);
    EXPECT_EQ(list.length, 20 + 9 + 19 * 8);
    EXPECT_EQ(findBestMatch(board.view, 0, 0, list, random)->cells.size(), 180);
}
