// Chains of cells: the way pieces fall (one GravityInfo a cell) and the way belts carry them (ConveyorInfo).
// Each link points to the next cell downstream and to the previous one upstream. LevelData owns the links.
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine {

class ChainItemInfo {
  public:
    ChainItemInfo() = default;
    ChainItemInfo(int col, int row, GameEnum::eleDir dir) : col(col), row(row), dir(dir) {}

    int col = 0, row = 0;
    GameEnum::eleDir dir{};  // in which a piece leaves the cell
    bool atEdge = false;     // the cell upstream lies outside the board

    KwVector2Int cell() const { return {col, row}; }

    // From a cell to the one upstream, or downstream.
    static KwVector2Int GetPreOffet(GameEnum::eleDir dir);
    static KwVector2Int GetNextOffset(GameEnum::eleDir dir);
    // To the two cells diagonally ahead, which pieces slide into when their straight way is blocked.
    static const std::array<KwVector2Int, 2>& GetSideOffset(GameEnum::eleDir dir);
    static GameEnum::eleDir GetOppositeDir(GameEnum::eleDir dir);
    // The direction from a cell to a neighbour; down for any other pair of cells.
    static GameEnum::moveDir GetMoveDir(int sx, int sy, int ex, int ey);
};

class GravityInfo : public ChainItemInfo {
  public:
    using ChainItemInfo::ChainItemInfo;

    GravityInfo* next = nullptr;
    GravityInfo* pre = nullptr;
    bool drop = true;       // at the head of a chain on the board's edge: new pieces enter here
    bool dragonEnd = true;  // at the end of a chain: fruit leaves here
    // In a closed ring that nothing feeds. Once one of its pieces is gone the others would go round for ever,
    // so they stay where they are.
    bool still = false;

    // True when new pieces come in from outside the board.
    bool isEntry() const { return atEdge && drop; }

    void Set(int pCol, int pRow, GameEnum::eleDir pDir) { col = pCol, row = pRow, dir = pDir; }
    static bool IsOppositeDir(GameEnum::eleDir dir1, GameEnum::eleDir dir2);
    static bool IsOppositeDir(const GravityInfo* gravityInfo1, const GravityInfo* gravityInfo2);
    // The next link; past the end of a chain, the caller's scratch link, set to the cell one step further.
    static GravityInfo* GetFakeNextGravityInfo(GravityInfo& gravityInfo, GravityInfo& fakeGravityInfo);
};

class ConveyorInfo : public ChainItemInfo {
  public:
    // Tells the ends of an open belt from the joint of a closed one: LevelData closes both into rings.
    enum class conveyorCategory { start, end, loop, none };

    using ChainItemInfo::ChainItemInfo;

    ConveyorInfo* next = nullptr;
    ConveyorInfo* pre = nullptr;
    bool isChecked = false;  // while the belts are built
    conveyorCategory category = conveyorCategory::none;
    bool isUsedOnBlock = false;  // a rail: carries obstacles, round the pieces
};

}  // namespace engine
