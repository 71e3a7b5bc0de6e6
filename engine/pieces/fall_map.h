// The fall map: where the piece of a cell goes next. It keeps what occupies the cells as sets of bits, which
// the owners of pieces, obstacles, covers and locks keep true, and reads the gravity links and ropes of the
// level as they are. There is nothing to prepare or to refresh: each answer is worked out from the present
// state, mostly in a few tests of bits, as every moving piece asks up to twice a frame.
#pragma once

#include <bitset>

#include "engine/board/live_level.h"
#include "engine/board/of_level.h"
#include "platform/scene/life_ref.h"

namespace engine {

class FallMap : public OfLevel<FallMap> {
  public:
    // What the cells hold. Cells outside the board are ignored, and everything while no level is played.
    void setJewel(int i, int j, bool value) { set(pieces_, i, j, value); }
    void setMiddleBlock(int i, int j, bool value) { setBlocking(middleBlocks_, i, j, value); }
    void setTopBlock(int i, int j, bool value) { setBlocking(topBlocks_, i, j, value); }
    void setCover(int i, int j, bool value) { setBlocking(covers_, i, j, value); }
    void setGhostWall(int i, int j, bool value) { setBlocking(ghostWalls_, i, j, value); }
    void setLocked(int i, int j, bool value) { set(locks_, i, j, value); }  // no piece falls in or out
    // The piece that still holds a cell on its way out of it; none clears it.
    void setLeavingJewel(int i, int j, Jewel* piece);

    bool hasJewel(int c, int r) const { return has(pieces_, c, r); }
    bool isLocked(int i, int j) const { return has(locks_, i, j); }
    Jewel* leavingJewel(int c, int r) const;

    // The cell that a piece in this one moves to next; the cell itself when it stays. Straight on, else into
    // the first free side cell that nothing will fill from above.
    Cell nextCell(int column, int row) const;
    // May a piece slide from one cell into the other diagonally ahead of it?
    bool canSlide(Cell cur, Cell side) const;
    // The same, whatever piece is there.
    bool canSlideIgnoringJewel(Cell cur, Cell side) const;
    // Will the cell be filled from upstream?
    bool willBeFilled(int column, int row) const;

    bool isEmpty(int column, int row) const {
        return isEmptyButForJewel(column, row) && !has(pieces_, column, row);
    }
    bool isEmptyButForJewel(int column, int row) const;  // nothing but perhaps a piece

  private:
    using Cells = std::bitset<GameDefine::maxColumns * GameDefine::maxRows>;
    static size_t at(int c, int r) { return size_t(c * GameDefine::maxRows + r); }

    static bool open(int c, int r) { return liveBoard().onBoard(c, r); }
    void set(Cells& cells, int c, int r, bool value) {
        if (open(c, r)) cells[at(c, r)] = value;
    }
    void setBlocking(Cells& cells, int c, int r, bool value) {
        if (!open(c, r)) return;
        const size_t i = at(c, r);
        cells[i] = value;
        blocked_[i] = middleBlocks_[i] || topBlocks_[i] || covers_[i] || ghostWalls_[i];
    }
    static bool has(const Cells& cells, int c, int r) { return Grid<bool>::inside(c, r) && cells[at(c, r)]; }
    bool closed(Cell c) const { return has(blocked_, c.x, c.y) || has(locks_, c.x, c.y); }
    bool canFallStraight(const GravityLink& link, const GravityLink& next) const;

    Cells pieces_, middleBlocks_, topBlocks_, covers_, ghostWalls_, locks_;
    Cells blocked_;  // by any of the four in the middle
    Grid<LifeRef<Jewel>> movingPieces_;
};

}  // namespace engine
