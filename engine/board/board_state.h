// The live state of the level being played: size and rows in view, mode, the flags and counters with which
// running effects hold the board still, and the registries by cell. There is one, for the whole program; each
// level resets its part of it.
#pragma once

#include <array>
#include <span>

#include "engine/board/cover.h"
#include "engine/board/ground_element.h"
#include "engine/board/level_target_info.h"
#include "engine/board/rope.h"
#include "engine/core/ordered_map.h"
#include "engine/core/piece_color.h"
#include "engine/core/singleton.h"
#include "engine/rules/cell_chain.h"
#include "engine/rules/game_define.h"
#include "engine/rules/grid.h"

namespace engine {

class Jewel;
class Block;
class LevelConfig;

class BoardState : public Singleton<BoardState> {
  public:
    // --- the level and its size ---
    std::shared_ptr<LevelConfig> levelConfig;
    int id = 0;
    int columns = 0, rows = 0;  // columns and rows of the board
    int bottom = 0, top = 0;    // first and last row in view, both inclusive
    int maxLevel = 0;           // highest level of the map
    bool fromSave = false;
    int availableCellCount = 0;
    int switchLock = 0;

    // --- registries by cell ---
    Grid<bool> underWall;  // below a wall or a curtain
    Grid<bool> underBoss;  // below a boss
    Grid<Ref<Element>> curtains;
    Grid<Ref<GroundElement>> underGroundMap;
    Grid<Ref<Cover>> coverMap;
    std::vector<Ref<LaidElement>>
        laidElements;  // all that lies under and over the cells; perhaps gone already
    OrderedMap<int, GravityInfo*> gravityDict;      // by cell key, in the order in which they were made
    OrderedMap<int, Ref<Rope>> ropeDict;            // by rope key
    std::vector<GravityInfo*> dropGravityInfoList;  // where new pieces enter
    OrderedMap<GameEnum::TargetType, LevelTargetInfo> targetInfoDict;

    // --- mode, flags and counters; raise counters with a BusyCount (busy_count.h) ---
    // What the level is doing. It reads "Paused" while it is played and somebody holds it up; only a
    // PauseHold (engine/level/pause_hold.h) does that.
    GameEnum::GameModes gameMode() const;
    void setGameMode(GameEnum::GameModes mode);
    int pauses = 0;
    bool isLanded = false;
    int thingsInAir = 0;       // things in the air, see engine/level/in_the_air.h
    int ejectCount = 0;        // those of them that land on the board
    int dyeInAir = 0;          // drops of dye in the air; pieces wait for them
    int fallHolds = 0;         // pieces skip their fall
    int swapHolds = 0;         // swaps are refused
    int noMoveCheckHolds = 0;  // no search for a board without moves
    bool allowMove = false;
    int flyingEleCount = 0;
    double lastFlyEleTime = 0;
    bool hittingAll = false;
    bool hittingAllByBigWindmill = false;
    bool shakeOrbWaitTimeBoo = false;
    bool powerUpPairFires = false;
    // Changes with every Reset, so that guards of an earlier level leave the counters alone.
    uint32_t generation = 0;

    // --- moves and score ---
    int comboCount = 0;
    int score = 0;
    bool updateOnce = false;  // the move count changed and nothing has answered yet
    int comboHitCounter = 0;
    int effectHitIndex = 0;  // number of the last area effect
    int ejectIndex = 0;      // number of the last landing place
    int validMoveCount = 0;
    int moveCount = 0;
    int bananaLeft = 0, bananaCount = 0;
    int dropDecayNum = 0, dropDecayRound = 0;

    // --- choices of the game for this level ---
    int choseLine = 0, choseDoubleMissile = 0, choseWindmill = 0;
    bool hasAdDoubleMissile = false;
    std::string activeBooster;  // "Glove", "Lightening", "HVHit" or empty
    bool showsBanner = false;
    bool lessonIsOpen = false;
    bool doubleCollectItem = false;
    bool canCollectJewelItem = false;
    bool canMakePowerUpItem = false;
    bool enableNoContinuousDrop = false;

    bool isDoubleMissile() const;

    void init(int pId, int c, int r);  // a new level's board
    void reset();                      // a new level controller
    int savedMaxLevel() const;
    void setMaxLevel(int level);

    // Inside the board; inside the capacity of every grid.
    bool onBoard(int c, int r) const { return c >= 0 && c < columns && r >= 0 && r < rows; }

    int cellType(int column, int row) const;  // a GameEnum::CellType
    bool isEmpty(int column, int row) const;  // no cell there
    GravityInfo* gravityAt(int c, int r) const { return gravityMap_.get(c, r); }
    void addGravityInfo(GravityInfo& link);
    void clearGravityInfo();
    bool hasTeleporterEntrance(int column, int row) const;
    bool isAtRest() const { return isLanded && ejectCount == 0; }  // as noted last
    bool isAnythingInAir() const {
        return thingsInAir || flyingEleCount > 0;
    }  // collected, or about to strike

    bool isShown(int r) const { return r >= bottom && r <= top; }  // a row, on the present screen
    bool isUnderWall(int c, int r) const;
    // What is below something large neither matches nor is hit.
    bool isHidden(int c, int r) const { return underWall.get(c, r) || underBoss.get(c, r); }
    Cover* coverAt(int c, int r) const;
    void setCover(int c, int r, Cover* ele);
    GroundElement* underGroundAt(int c, int r) const;
    void setUnderGround(int c, int r, GroundElement* ele);
    Element* curtainAt(int c, int r) const;

    Rope* ropeAt(int column, int row, bool horizontal) const;
    Rope* ropeInViewAt(int column, int row, bool horizontal) const;
    bool hasRopes() const { return !ropeDict.empty(); }
    bool removeRope(int column, int row, bool horizontal);
    bool hasRope(int column, int row, bool horizontal, bool onlyLasting) const;
    bool hasRopeToHit(Cell p1, Cell p2) const;

    Jewel* jewelInViewAt(int c, int r) const;
    Block* topBlockInViewAt(int c, int r) const;
    bool bombSpreadsLeavesAt(int column, int row) const;

    std::vector<Ref<Jewel>> pickTrophyTargets(int number, PieceColor outColor);
    bool pickEmptyCells(int number, std::vector<Cell>& resultCell) const;

    std::vector<Cell> neighborCells(int c, int r, bool cross) const;
    std::vector<Cell> bombCells(int column, int row, bool big) const;
    // Numbers the cells by their distance from the seeds; answers the largest number.
    using WaveMap = std::array<std::array<int, 11>, 11>;
    static int numberWaves(std::span<const Cell> seeds, WaveMap& jewels);

    bool hasTarget(GameEnum::TargetType t) const { return targetInfoDict.contains(t); }
    bool isLevelTarget(GameEnum::TargetType tt) const;

    bool isJumperLock(Cell pos) const;
    void addJumperLock(Cell pos);
    void removeJumperLock(Cell pos);
    void clearJumperLock() { jumperLock_.clear(); }
    bool isJumperLockCell(int c, int r) const { return jumperLockCells_.get(c, r) > 0; }
    void addJumperLockCell(int column, int row);
    void removeJumperLockCell(int column, int row);
    void clearJumperLockCell();
    bool hasJumperLocks() const { return jumperLockCellCount_ > 0; }

    void setLastDropColor(int c, int r, PieceColor color);
    PieceColor lastDropColor(int column, int row) const;
    void removeLastDropColor(int column, int row);

  private:
    GameEnum::GameModes gameMode_{};
    Grid<GravityInfo*> gravityMap_;  // the links of gravityDict, for the many questions about one cell
    std::vector<Cell> jumperLock_;
    Grid<int> jumperLockCells_;  // how many jumpers hold each cell
    int jumperLockCellCount_ = 0;
    OrderedMap<int, PieceColor> lastDropColors_;
};

}  // namespace engine
