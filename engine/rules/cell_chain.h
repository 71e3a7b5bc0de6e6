// Chains of cells: the way pieces fall (one GravityLink a cell) and the way belts carry them (BeltLink).
// Each link points to the next cell downstream and to the previous one upstream. LevelData owns the links.
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine {

class ChainLink {
  public:
    ChainLink() = default;
    ChainLink(int column, int row, GameEnum::Direction4 dir) : column(column), row(row), dir(dir) {}

    int column = 0, row = 0;
    GameEnum::Direction4 dir{};  // in which a piece leaves the cell
    bool atEdge = false;         // the cell upstream lies outside the board

    Cell cell() const { return {column, row}; }

    // From a cell to the one upstream, or downstream.
    static Cell previousOffset(GameEnum::Direction4 dir);
    static Cell nextOffset(GameEnum::Direction4 dir);
    // To the two cells diagonally ahead, which pieces slide into when their straight way is blocked.
    static const std::array<Cell, 2>& sideOffsets(GameEnum::Direction4 dir);
    static GameEnum::Direction4 oppositeDirection(GameEnum::Direction4 dir);
    // The direction from a cell to a neighbour; down for any other pair of cells.
    static GameEnum::Direction8 directionBetween(int sx, int sy, int ex, int ey);
};

class GravityLink : public ChainLink {
  public:
    using ChainLink::ChainLink;

    GravityLink* next = nullptr;
    GravityLink* previous = nullptr;
    // Where an arrow turns pieces away from another cell, both are filled from the same one. The cell upstream
    // leads to the first of them, and that to the other one, which gets what the first has no room for.
    GravityLink* sibling = nullptr;
    bool drop = true;       // at the head of a chain on the board's edge: new pieces enter here
    bool fruitExit = true;  // at the end of a chain: fruit leaves here
    // In a closed ring that nothing feeds. Once one of its pieces is gone the others would go round for ever,
    // so they stay where they are.
    bool still = false;

    // True when new pieces come in from outside the board.
    bool isEntry() const { return atEdge && drop; }

    void set(int column, int row, GameEnum::Direction4 direction) {
        this->column = column, this->row = row, dir = direction;
    }
    static bool areOpposite(GameEnum::Direction4 dir1, GameEnum::Direction4 dir2);
    static bool areOpposite(const GravityLink* link1, const GravityLink* link2);
    // The next link; past the end of a chain, the caller's scratch link, set to the cell one step further.
    static GravityLink* nextOrBeyond(GravityLink& link, GravityLink& scratch);
};

class BeltLink : public ChainLink {
  public:
    // Tells the ends of an open belt from the joint of a closed one: LevelData closes both into rings.
    enum class ConveyorCategory { start, end, loop, none };

    using ChainLink::ChainLink;

    BeltLink* next = nullptr;
    BeltLink* previous = nullptr;
    bool isChecked = false;  // while the belts are built
    ConveyorCategory category = ConveyorCategory::none;
    bool isRail = false;  // a rail: carries obstacles, round the pieces
};

}  // namespace engine
