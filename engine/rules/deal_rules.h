// The rules by which a board is dealt: the order of its cells, the colours that a cell must not get because
// they would make a match by themselves, and how pieces taken off a board are spread over it again.
#pragma once

#include <span>
#include <vector>

#include "engine/rules/board_view.h"

namespace engine {

// Some colours, as bits.
class ColorSet {
  public:
    void add(PieceColor color) { bits_ |= 1u << int(color); }
    void remove(PieceColor color) { bits_ &= ~(1u << int(color)); }
    bool has(PieceColor color) const { return bits_ >> int(color) & 1; }

  private:
    uint32_t bits_ = 0;
};

// The colours that would complete a line of three or a square of four in the cell. colorAt(cell) gives those
// around it, also beyond the board's edge: none for a cell without a piece.
template <class ColorAt>
ColorSet findLineColors(Cell cell, const ColorAt& colorAt) {
    static constexpr Cell pairs[][2] = {{{0, 1}, {0, 2}},   {{0, -1}, {0, -2}}, {{1, 0}, {2, 0}},
                                        {{-1, 0}, {-2, 0}}, {{-1, 0}, {1, 0}},  {{0, -1}, {0, 1}}};
    ColorSet found;
    const auto meet = [&](const auto& offsets) {
        const PieceColor color = colorAt(cell + offsets[0]);
        if (color == PieceColor::none) return;
        for (size_t i = 1; i < std::size(offsets); ++i)
            if (colorAt(cell + offsets[i]) != color) return;
        found.add(color);
    };
    for (const auto& pair : pairs) meet(pair);
    for (const auto& square : GameDefine::squaresAround) meet(square);
    return found;
}

// The colours of a board that is being dealt; none for cells without a piece.
class DealColors {
  public:
    DealColors() { colors_.fill(PieceColor::none); }
    PieceColor operator()(Cell cell) const { return colors_[BoardView::at(cell)]; }
    void set(Cell cell, PieceColor color) { colors_[BoardView::at(cell)] = color; }

  private:
    std::array<PieceColor, BoardView::size> colors_;
};

// The cells from the lower left corner to the upper right one, a diagonal at a time.
std::vector<std::vector<Cell>> dealDiagonals(int columns, int rows);

struct DealtPiece {
    Cell cell;
    int piece;  // index into the pieces given
};
// Spreads pieces over the free cells of a board, in the order of both. With `avoidLines` each cell takes the
// first piece that makes no match there, or trades with a cell that was filled before; cells for which
// neither helps stay empty. The result has the cells in their order.
std::vector<DealtPiece> spreadPieces(DealColors colors, std::span<const Cell> cells,
                                     std::span<const PieceColor> pieces, bool avoidLines);

}  // namespace engine
