#include "engine/level/board_outline.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// Rows from the top; '#' is a cell.
CellSet cells(std::vector<std::string_view> rows) {
    CellSet set;
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].size(); ++column)
            set.set(int(column), int(rows.size() - 1 - row), rows[row][column] == '#');
    return set;
}

// What lies on a point between cells, as "in 90".
std::vector<std::string> at(const std::vector<BorderPiece>& pieces, float x, float y) {
    static constexpr std::string_view names[] = {"edge", "out", "in", "inside"};
    std::vector<std::string> found;
    for (const BorderPiece& piece : pieces)
        if (piece.position == platform::Vec2{x, y})
            found.push_back(std::string(names[int(piece.kind)]) + " " + std::to_string(int(piece.rotation)));
    return found;
}

TEST(BoardOutline, BorderAroundACell) {
    const auto pieces = borderPieces(cells({"...", ".#.", "..."}), DiagonalCells::joined);
    EXPECT_EQ(pieces.size(), 8u);
    EXPECT_THAT(at(pieces, 1.5f, 1), ElementsAre("edge 0"));
    EXPECT_THAT(at(pieces, 1, 1.5f), ElementsAre("edge 90"));
    EXPECT_THAT(at(pieces, 0.5f, 1), ElementsAre("edge 180"));
    EXPECT_THAT(at(pieces, 1, 0.5f), ElementsAre("edge 270"));
    EXPECT_THAT(at(pieces, 1.5f, 1.5f), ElementsAre("out 0"));
    EXPECT_THAT(at(pieces, 0.5f, 1.5f), ElementsAre("out 90"));
    EXPECT_THAT(at(pieces, 0.5f, 0.5f), ElementsAre("out 180"));
    EXPECT_THAT(at(pieces, 1.5f, 0.5f), ElementsAre("out 270"));
}

// The point in the middle of two by two cells, by which of them there are.
TEST(BoardOutline, BorderWhereCellsMeet) {
    const struct {
        std::string_view upper, lower;
        std::vector<std::string> joined, apart;
    } cases[] = {
        {".#", "##", {"in 90"}, {"in 90"}},
        {"#.", "##", {"in 0"}, {"in 0"}},
        {"##", ".#", {"in 180"}, {"in 180"}},
        {"##", "#.", {"in 270"}, {"in 270"}},
        {"..", "##", {"edge 90"}, {"edge 90"}},
        {"##", "..", {"edge 270"}, {"edge 270"}},
        {"#.", "#.", {"edge 0"}, {"edge 0"}},
        {".#", ".#", {"edge 180"}, {"edge 180"}},
        {".#", "#.", {"in 90", "in 270"}, {"out 0", "out 180"}},
        {"#.", ".#", {"in 0", "in 180"}, {"out 90", "out 270"}},
        {"##", "##", {"inside 0"}, {"inside 0"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.upper << " over " << c.lower);
        const CellSet set = cells({c.upper, c.lower});
        EXPECT_THAT(at(borderPieces(set, DiagonalCells::joined), 0.5f, 0.5f),
                    testing::UnorderedElementsAreArray(c.joined));
        EXPECT_THAT(at(borderPieces(set, DiagonalCells::apart), 0.5f, 0.5f),
                    testing::UnorderedElementsAreArray(c.apart));
    }
}

TEST(BoardOutline, OnlyEnclosedHolesAreHoles) {
    const CellSet board = cells({
        "#####",
        "#.#..",
        "#.##.",
        "##.#.",
        "###.#",
    });
    const std::vector<Cell> holes = holesIn(board, 5, 5);
    EXPECT_THAT(holes, UnorderedElementsAre(Cell{1, 2}, Cell{1, 3}, Cell{2, 1}));
    EXPECT_THAT(holesIn(cells({"#.#", "#.#", "###"}), 3, 3), IsEmpty());
}

TEST(BoardOutline, CellsOfAnArea) {
    using Picture = AreaCell::Picture;
    const CellSet area = cells({
        "#.....",
        "##..#.",
        "......",
        "###...",
        "###...",
        "###...",
    });
    const struct {
        Cell cell;
        Picture picture;
        float rotation;
        int notches;
    } cases[] = {
        {{4, 4}, Picture::alone, 0, 0},  {{0, 4}, Picture::corner, 90, 1},  // of the L
        {{0, 5}, Picture::end, 270, 0},  {{1, 4}, Picture::end, 180, 0},   {{1, 1}, Picture::inside, 0, 0},
        {{0, 2}, Picture::corner, 0, 0}, {{1, 0}, Picture::side, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.cell.x << ", " << c.cell.y);
        const AreaCell look = areaCell(area, c.cell);
        EXPECT_EQ(look.picture, c.picture);
        EXPECT_EQ(look.rotation, c.rotation);
        EXPECT_EQ(std::ranges::count(look.notches, true), c.notches);
    }
    EXPECT_TRUE(areaCell(area, {0, 4}).notches[1]);  // to the upper right
}

}  // namespace
