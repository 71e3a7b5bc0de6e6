// Cells of a board and the whole numbers that stand for them in tables and level files. Columns grow to the
// right, rows upward from 0 at the bottom.
#pragma once

#include <span>

#include "platform/base/geometry.h"

namespace engine {

// A cell, an offset between cells, or a size in cells.
struct Cell {
    int x = 0, y = 0;

    constexpr bool operator==(const Cell&) const = default;
    constexpr Cell operator+(Cell o) const { return {x + o.x, y + o.y}; }
    constexpr Cell operator-(Cell o) const { return {x - o.x, y - o.y}; }
};

// The cell in which a place of the world lies.
Cell cellAt(platform::Vec3 place);

// A box of cells; the last ones lie just below xMax and yMax.
class CellRect {
  public:
    constexpr CellRect() = default;
    constexpr CellRect(float x, float y, float width, float height)
        : x_(x), y_(y), width_(width), height_(height) {}

    constexpr float width() const { return width_; }
    constexpr float height() const { return height_; }
    constexpr float xMin() const { return x_; }
    constexpr float yMin() const { return y_; }
    constexpr float xMax() const { return x_ + width_; }
    constexpr float yMax() const { return y_ + height_; }
    constexpr bool operator==(const CellRect&) const = default;

  private:
    float x_ = 0, y_ = 0, width_ = 0, height_ = 0;
};

namespace CellMath {

// The key of a cell in tables by cell. Rows stay below 100.
constexpr int cellKey(int column, int row) { return column * 100 + row; }
constexpr int cellKey(Cell cell) { return cellKey(cell.x, cell.y); }
constexpr Cell cellOfKey(int key) { return {key / 100, key % 100}; }

// A cell owns the rope on its upper edge (horizontal) and the one on its right edge.
constexpr int ropeKey(int column, int row, bool horizontal) {
    return cellKey(column, row) + (horizontal ? 10000 : 0);
}

// The key of one layer of a cell.
constexpr int makeId(int layer, int column, int row) { return layer * 10000 + cellKey(column, row); }

}  // namespace CellMath

namespace CellMath {

// The box around some cells; its last column is x + width, its last row y + height.
struct CellBox {
    int x = 0, y = 0, width = 0, height = 0;
};
CellBox boxAround(std::span<const Cell> cells);

}  // namespace CellMath

}  // namespace engine
