#include "engine/level/board_outline.h"

#include <bit>

namespace engine {

namespace {

using Kind = BorderPiece::Kind;

constexpr Cell right{1, 0}, up{0, 1}, left{-1, 0}, down{0, -1};
constexpr Cell sides[] = {right, up, left, down};  // a quarter turn each

bool has(const CellSet& cells, Cell cell) { return cells.get(cell.x, cell.y); }

// The pieces on the point at the upper right corner of `cell`.
void addCorner(const CellSet& cells, DiagonalCells diagonal, Cell cell, std::vector<BorderPiece>& pieces) {
    // Around the point, a quarter turn each.
    const Cell around[] = {cell + right + up, cell + up, cell, cell + right};
    unsigned present = 0;
    for (int i = 0; i < 4; ++i) present |= unsigned(has(cells, around[i])) << i;
    if (!present) return;

    Cell owner{};
    for (int i : {0, 3, 1, 2})
        if (present >> i & 1) owner = around[i];
    const auto add = [&](Kind kind, int turns) {
        pieces.push_back({kind, {float(cell.x) + 0.5f, float(cell.y) + 0.5f}, float(turns % 4 * 90), owner});
    };
    const int missing = std::countr_one(present);  // the first one around the point
    switch (std::popcount(present)) {
        case 1:
            return add(Kind::cornerOut, std::countr_zero(present) + 2);
        case 2:
            if (present == 0b0101 || present == 0b1010) {
                const bool joined = diagonal == DiagonalCells::joined;
                const int turns = (present == 0b0101) == joined;
                add(joined ? Kind::cornerIn : Kind::cornerOut, turns);
                add(joined ? Kind::cornerIn : Kind::cornerOut, turns + 2);
                return;
            }
            // The edge turns its outer side to the two that are missing.
            return add(Kind::edge, present == 0b1100 ? 1 : present == 0b0110 ? 0 : present == 0b0011 ? 3 : 2);
        case 3:
            return add(Kind::cornerIn, missing);
        default:
            return add(Kind::inside, 0);
    }
}

template <class Action>
void forEachCell(Action action) {
    for (int column = 0; column < GameDefine::maxColumns; ++column)
        for (int row = 0; row < GameDefine::maxRows; ++row) action(Cell{column, row});
}

}  // namespace

std::vector<BorderPiece> borderPieces(const CellSet& cells, DiagonalCells diagonal) {
    std::vector<BorderPiece> pieces;
    forEachCell([&](Cell cell) {
        if (!has(cells, cell)) return;
        for (int turns = 0; turns < 4; ++turns) {
            const Cell side = sides[turns];
            const platform::Vec2 position{float(cell.x) + float(side.x) / 2,
                                          float(cell.y) + float(side.y) / 2};
            if (!has(cells, cell + side))
                pieces.push_back({Kind::edge, position, float(turns * 90), cell});
            else if (turns < 2)  // the neighbour leaves it to this cell
                pieces.push_back({Kind::inside, position, 0, cell});
        }
    });
    for (int column = -1; column < GameDefine::maxColumns; ++column)
        for (int row = -1; row < GameDefine::maxRows; ++row)
            addCorner(cells, diagonal, {column, row}, pieces);
    return pieces;
}

std::vector<Cell> holesIn(const CellSet& board, int columns, int rows) {
    CellSet outside;
    std::vector<Cell> reached;
    const auto reach = [&](Cell cell) {
        const bool inside = cell.x >= 0 && cell.x < columns && cell.y >= 0 && cell.y < rows;
        if (!inside || has(board, cell) || has(outside, cell)) return;
        outside.set(cell.x, cell.y, true);
        reached.push_back(cell);
    };
    for (int column = 0; column < columns; ++column) reach({column, 0}), reach({column, rows - 1});
    for (int row = 0; row < rows; ++row) reach({0, row}), reach({columns - 1, row});
    while (!reached.empty()) {
        const Cell cell = reached.back();
        reached.pop_back();
        for (const Cell side : sides) reach(cell + side);
    }

    std::vector<Cell> holes;
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row)
            if (!board.get(column, row) && !outside.get(column, row)) holes.push_back({column, row});
    return holes;
}

AreaCell areaCell(const CellSet& area, Cell cell) {
    using Picture = AreaCell::Picture;
    struct Look {
        Picture picture;
        float rotation;
    };
    // By the neighbours that belong to the area: 1 above, 2 below, 4 right, 8 left.
    static constexpr Look looks[16] = {
        {Picture::alone, 0}, {Picture::end, 90},     {Picture::end, 270},    {Picture::strip, 90},
        {Picture::end, 0},   {Picture::corner, 90},  {Picture::corner, 0},   {Picture::side, 270},
        {Picture::end, 180}, {Picture::corner, 180}, {Picture::corner, 270}, {Picture::side, 90},
        {Picture::strip, 0}, {Picture::side, 0},     {Picture::side, 180},   {Picture::inside, 0},
    };
    const bool above = has(area, cell + up), below = has(area, cell + down);
    const bool toRight = has(area, cell + right), toLeft = has(area, cell + left);
    const Look look = looks[above + 2 * below + 4 * toRight + 8 * toLeft];
    const auto notch = [&](bool one, bool other, Cell diagonal) {
        return one && other && !has(area, cell + diagonal);
    };
    return {look.picture,
            look.rotation,
            {notch(above, toLeft, up + left), notch(above, toRight, up + right),
             notch(below, toRight, down + right), notch(below, toLeft, down + left)}};
}

}  // namespace engine
