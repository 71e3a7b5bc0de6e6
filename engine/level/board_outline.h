// What goes where around and under a group of cells: the border pieces of the board and of soil, and the
// pictures of areas that grow together, such as clouds and lawns. Plain rules over a set of cells; the
// displays that include this file show them.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/rules/grid.h"
#include "platform/base/geometry.h"

namespace engine {

using CellSet = Grid<bool>;

// A border is put together from pieces half a cell long, one on the middle of each side and one on each
// corner of the cells.
struct BorderPiece {
    enum class Kind : uint8_t {
        edge,       // as drawn: with the cells to its left
        cornerOut,  // with a cell to its lower left
        cornerIn,   // with cells everywhere but to its upper right
        inside,     // between cells
    };
    Kind kind;
    platform::Vec2 position;
    float rotation;  // in degrees
    Cell cell;       // that it belongs to: of those beside it the leftmost, and there the lowest
};

// Cells that only touch at a corner belong together or stay apart.
enum class DiagonalCells : uint8_t { joined, apart };
std::vector<BorderPiece> borderPieces(const CellSet& cells, DiagonalCells diagonal);

// Cells outside `board` that it encloses; those next to the edge of `columns` and `rows` are never enclosed.
std::vector<Cell> holesIn(const CellSet& board, int columns, int rows);

// How a cell of an area is drawn, by which of its neighbours belong to it.
struct AreaCell {
    enum class Picture : uint8_t {
        inside,
        alone,
        corner,  // as drawn: open to the right and below
        end,     // open to the right
        strip,   // open to the left and right
        side,    // open but for below
    };
    Picture picture;
    float rotation;
    // Notches to be rounded: upper left, upper right, lower right, lower left.
    std::array<bool, 4> notches;
};
AreaCell areaCell(const CellSet& area, Cell cell);

}  // namespace engine
