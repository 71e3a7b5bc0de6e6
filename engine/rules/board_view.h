// What the rules of the board know of it: plain numbers and flags for each cell, apart from scene objects.
// The level being played brings its view up to date before it asks for matches, moves, hints or targets;
// tests read theirs from a text. Rules work on cell indices: a neighbour is an index plus an offset, and a
// margin of empty cells around the board takes the place of tests for its edge.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "engine/core/piece_color.h"
#include "engine/rules/game_define.h"

namespace engine {

class BoardView {
  public:
    using Index = int16_t;
    static constexpr int margin = 3;  // the farthest a rule looks
    // The margin on the left of a row is the one on the right of the row below.
    static constexpr int stride = GameDefine::maxColumns + margin;
    static constexpr int size = (GameDefine::maxRows + 2 * margin) * stride;
    static constexpr int cells = GameDefine::maxColumns * GameDefine::maxRows;

    static constexpr Index at(int column, int row) { return Index((row + margin) * stride + column); }
    static constexpr Index at(Cell cell) { return at(cell.x, cell.y); }
    static constexpr Cell cell(Index index) { return {index % stride, index / stride - margin}; }

    enum Flag : uint32_t {
        // The piece of the cell, unless a block of the top layer covers it. Without one its id is 0.
        inView = 1 << 0,
        destroyed = 1 << 1,
        matchable = 1 << 2,    // Jewel::isMatchable
        swappable = 1 << 3,    // LevelSwaps::isMoveValid takes it as one of the two pieces, ropes aside
        plain = 1 << 4,        // no power-up, not a time bomb, not special, not dirty
        shelled = 1 << 5,      // in an ice shell
        attacked = 1 << 6,     // a butterfly flies at it
        throwTarget = 1 << 7,  // Jewel::canBeBirdTarget, at rest in its cell, in no teleporter

        // The cell itself.
        reachable = 1 << 16,   // Board::isCellReachable
        cellLocked = 1 << 17,  // Board::isCellLocked
        cellEmpty = 1 << 18,   // Board::isCellEmpty
        reserved = 1 << 19,    // something thrown will land here
        covered = 1 << 20,     // by a cover element
        ropeAbove = 1 << 21,   // on its upper edge
        ropeOnRight = 1 << 22,
    };

    int columns = 0, rows = 0;
    int bottom = 0, top = 0;  // first and last row on the screen that is shown
    std::array<uint32_t, size> flags{};
    std::array<int32_t, size> id{};
    std::array<PieceColor, size> color{};
    std::array<uint8_t, size> powerUp{};  // a GameEnum::PowerUpType

    bool has(Index i, uint32_t wanted) const { return (flags[i] & wanted) == wanted; }
    bool hasAny(Index i, uint32_t wanted) const { return flags[i] & wanted; }
    GameEnum::PowerUpType powerUpType(Index i) const { return GameEnum::PowerUpType(powerUp[i]); }
    // A rope that belongs to the cell: the one on its upper edge (horizontal) or on its right edge.
    bool rope(Cell c, bool horizontal) const { return has(at(c), horizontal ? ropeAbove : ropeOnRight); }
    bool onBoard(Cell c) const { return c.x >= 0 && c.x < columns && c.y >= 0 && c.y < rows; }

    // An empty board of that size.
    void reset(int columnCount, int rowCount) {
        columns = columnCount, rows = rowCount;
        bottom = 0, top = rowCount - 1;
        flags.fill(0);
        id.fill(0);
        color.fill(PieceColor::none);
        powerUp.fill(0);
    }
};

// Cells in the order in which they were added, each once.
class CellList {
  public:
    int size() const { return size_; }
    bool empty() const { return size_ == 0; }
    BoardView::Index operator[](int i) const { return cells_[i]; }
    const BoardView::Index* begin() const { return cells_.data(); }
    const BoardView::Index* end() const { return cells_.data() + size_; }

    void clear() {
        size_ = 0;
        members_.reset();
    }
    void add(BoardView::Index cell) {
        if (members_[cell]) return;
        members_[cell] = true;
        cells_[size_++] = cell;
    }
    bool contains(BoardView::Index cell) const { return members_[cell]; }
    bool meets(const CellList& other) const { return (members_ & other.members_).any(); }
    // Keeps the order of the others.
    void removeAt(int i) {
        members_[cells_[i]] = false;
        std::copy(cells_.begin() + i + 1, cells_.begin() + size_--, cells_.begin() + i);
    }
    void insert(int i, BoardView::Index cell) {
        if (members_[cell]) return;
        members_[cell] = true;
        std::copy_backward(cells_.begin() + i, cells_.begin() + size_, cells_.begin() + size_ + 1);
        cells_[i] = cell;
        ++size_;
    }

  private:
    int size_ = 0;
    std::array<BoardView::Index, BoardView::cells> cells_;
    std::bitset<BoardView::size> members_;
};

}  // namespace engine
