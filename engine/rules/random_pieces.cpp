#include "engine/rules/random_pieces.h"

#include "engine/core/power_up_kind.h"

namespace engine {

using platform::Random;
using Index = BoardView::Index;

namespace {

// The pieces in view that pass the test, column by column from the left, each from the bottom.
template <class Test>
CellList collectPieces(const BoardView& board, Test test) {
    CellList pieces;
    for (int column = 0; column < board.columns; ++column)
        for (int row = 0; row < board.rows; ++row)
            if (const Index cell = BoardView::at(column, row);
                board.id[cell] && board.has(cell, BoardView::inView) && test(cell))
                pieces.add(cell);
    return pieces;
}

Index drawOne(const CellList& pieces, Random& random) {
    return pieces.empty() ? Index(-1) : pieces[random.range(0, pieces.size())];
}

Index takeOne(CellList& pieces, Random& random) {
    const int i = random.range(0, pieces.size());
    const Index piece = pieces[i];
    pieces.removeAt(i);
    return piece;
}

}  // namespace

Index findRandomPlainPiece(const BoardView& board, Random& random) {
    return drawOne(collectPieces(board,
                                 [&](Index cell) {
                                     return board.has(cell, BoardView::plain) &&
                                            !board.has(cell, BoardView::attacked);
                                 }),
                   random);
}

Index findRandomPowerUpPiece(const BoardView& board, Random& random) {
    return drawOne(collectPieces(board,
                                 [&](Index cell) {
                                     return board.powerUp[cell] > 0 &&
                                            !PowerUpKind::of(board.powerUpType(cell)).staysAtEnd &&
                                            !board.hasAny(cell, BoardView::attacked | BoardView::covered);
                                 }),
                   random);
}

CellList findPlainPiecesApart(const BoardView& board, int number, Random& random) {
    CellList far, beside, picked;
    for (Index cell : collectPieces(board, [&](Index cell) {
             return board.has(cell, BoardView::plain) &&
                    !board.hasAny(cell, BoardView::shelled | BoardView::covered);
         }))
        far.insert(random.range(0, far.size()), cell);
    if (far.empty()) return picked;

    bool mayTouch = random.range(0, 100) <= 24;
    for (int i = 0; i < number && !far.empty(); ++i) {
        const bool touching = mayTouch && !beside.empty();
        if (touching) mayTouch = false;
        const Index pick = takeOne(touching ? beside : far, random);
        picked.add(pick);
        for (int k = 0; k < far.size();) {
            const int distance = std::abs(far[k] - pick);
            if (distance == 1 || distance == BoardView::stride) {
                beside.add(far[k]);
                far.removeAt(k);
            } else {
                ++k;
            }
        }
    }
    while (picked.size() < number && !beside.empty()) picked.add(takeOne(beside, random));
    return picked;
}

CellList findPlainPieces(const BoardView& board, int number, bool anywhere, Random& random) {
    CellList pieces = collectPieces(board, [&](Index cell) {
        return board.has(cell, BoardView::plain) &&
               !board.hasAny(cell, BoardView::shelled | BoardView::covered);
    });
    if (pieces.size() < number) return pieces;
    CellList picked;
    const int stretch = number > 0 ? pieces.size() / number : 0;
    for (int i = 0; i < number; ++i) {
        if (anywhere)
            picked.add(takeOne(pieces, random));
        else
            picked.add(
                pieces[random.range(i * stretch, i == number - 1 ? pieces.size() : (i + 1) * stretch)]);
    }
    return picked;
}

CellList findSquareAround(const BoardView& board, Cell centre, int side) {
    CellList cells;
    const int reach = side / 2;
    for (int column = std::max(0, centre.x - reach); column <= std::min(centre.x + reach, board.columns - 1);
         ++column)
        for (int row = std::max(0, centre.y - reach); row <= std::min(centre.y + reach, board.rows - 1);
             ++row)
            cells.add(BoardView::at(column, row));
    return cells;
}

}  // namespace engine
