// The live state of the level being played: what was chosen before it, how it has gone, what is held still,
// size and rows in view, mode, and the registries by cell. It is made anew with each level and gone with it.
#pragma once

#include <array>
#include <span>

#include "engine/board/cover.h"
#include "engine/board/ground_element.h"
#include "engine/board/holds.h"
#include "engine/board/level_run.h"
#include "engine/board/rope.h"
#include "engine/core/level_start.h"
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
    int columns = 0, rows = 0;  // columns and rows of the board
    int bottom = 0, top = 0;    // first and last row in view, both inclusive
    bool fromSave = false;
    int availableCellCount = 0;
    int switchLock = 0;

    // --- registries by cell ---
    Grid<bool> underWall;  // below a wall or a curtain
    Grid<bool> underBoss;  // below a boss
    Grid<Ref<Element>> curtains;
    Grid<Ref<GroundElement>> grounds;
    Grid<Ref<Cover>> covers;
    std::vector<Ref<LaidElement>>
        laidElements;  // all that lies under and over the cells; perhaps gone already
    OrderedMap<int, GravityLink*> gravityLinks;  // by cell key, in the order in which they were made
    OrderedMap<int, Ref<Rope>> ropes;            // by rope key
    std::vector<GravityLink*> entries;           // where new pieces enter

    // --- what was chosen before, how it has gone, and what is held still ---
    LevelStart start;
    LevelRun run;
    Holds holds;

    // --- mode and flags ---
    // What the level is doing. It reads "Paused" while it is played and somebody holds it up; only a
    // PauseHold (engine/level/pause_hold.h) does that.
    GameEnum::LevelMode mode() const;
    void setMode(GameEnum::LevelMode mode);
    bool isLanded = false;
    bool allowMove = true;
    bool colorBombGathers = false;
    std::string activeBooster;  // "Glove", "Lightening", "HVHit" or empty
    bool showsBanner = false;
    bool lessonIsOpen = false;
    bool variesDropColors = false;

    // --- counts ---
    int comboCount = 0;
    bool moveUnanswered = false;  // the move count changed and nothing has answered yet
    int comboHitCounter = 0;
    bool lastLineWasHorizontal = false;  // of those that were dealt without a direction
    int effectIndex = 0;                 // number of the last area effect
    int ejectIndex = 0;                  // number of the last landing place
    int validMoves = 0;
    int fruitLeft = 0, fruitCount = 0;
    ItemCounts itemsInAir;  // for ItemStatistics
    std::array<int, 300> itemsOnBoard{};

    // The number of the level in this run of the program, by which effects of an earlier one know that theirs
    // is over; 0 when none is played.
    uint32_t generation = 0;

    // What else the level has one of: see OfLevel.
    std::vector<std::shared_ptr<void>> belongings;

    bool isDoubleMissile() const;

    // For the controller. A level finds nothing of the last one, and between two levels there is none.
    static void begin(const LevelStart& start);
    static void end(uint32_t generation);
    void init(int c, int r);  // a new level's board

    // Inside the board; inside the capacity of every grid.
    bool onBoard(int c, int r) const { return c >= 0 && c < columns && r >= 0 && r < rows; }

    int cellType(int column, int row) const;  // a GameEnum::CellType
    bool isEmpty(int column, int row) const;  // no cell there
    GravityLink* gravityAt(int c, int r) const { return gravityMap_.get(c, r); }
    void addGravityLink(GravityLink& link);
    void clearGravityLinks();
    bool hasTeleporterEntrance(int column, int row) const;
    bool isAtRest() const { return isLanded && holds.landings == 0; }  // as noted last
    bool isAnythingInAir() const {
        return holds.inAir || holds.missiles > 0;
    }  // collected, or about to strike

    bool isShown(int r) const { return r >= bottom && r <= top; }  // a row, on the present screen
    bool isUnderWall(int c, int r) const;
    // What is below something large neither matches nor is hit.
    bool isHidden(int c, int r) const { return underWall.get(c, r) || underBoss.get(c, r); }
    Cover* coverAt(int c, int r) const;
    void setCover(int c, int r, Cover* element);
    GroundElement* groundAt(int c, int r) const;
    void setGround(int c, int r, GroundElement* element);
    Element* curtainAt(int c, int r) const;

    Rope* ropeAt(int column, int row, bool horizontal) const;
    Rope* ropeInViewAt(int column, int row, bool horizontal) const;
    bool hasRopes() const { return !ropes.empty(); }
    bool removeRope(int column, int row, bool horizontal);
    bool hasRope(int column, int row, bool horizontal, bool onlyLasting) const;
    bool hasRopeToHit(Cell p1, Cell p2) const;

    Jewel* jewelInViewAt(int c, int r) const;
    Block* topBlockInViewAt(int c, int r) const;
    bool bombSpreadsLeavesAt(int column, int row) const;

    std::vector<Ref<Jewel>> pickTrophyTargets(int number, PieceColor color);
    bool pickEmptyCells(int number, std::vector<Cell>& resultCell) const;

    std::vector<Cell> neighborCells(int c, int r, bool cross) const;
    std::vector<Cell> bombCells(int column, int row, bool big) const;
    // Numbers the cells by their distance from the seeds; answers the largest number.
    using WaveMap = std::array<std::array<int, 11>, 11>;
    static int numberWaves(std::span<const Cell> seeds, WaveMap& jewels);

    bool hasTarget(GameEnum::TargetType t) const { return run.targets.contains(t); }
    bool isLevelTarget(GameEnum::TargetType type) const;

    bool isJumpTarget(Cell pos) const;
    void addJumpTarget(Cell pos);
    void removeJumpTarget(Cell pos);
    bool isHeldByJumper(int c, int r) const { return jumperHolds_.get(c, r) > 0; }
    void holdForJumper(int column, int row);
    void releaseFromJumper(int column, int row);
    bool hasJumperHolds() const { return jumperHoldCount_ > 0; }

    void setLastDropColor(int c, int r, PieceColor color);
    PieceColor lastDropColor(int column, int row) const;
    void removeLastDropColor(int column, int row);

  private:
    GameEnum::LevelMode mode_{};
    Grid<GravityLink*> gravityMap_;  // the links of gravityLinks, for the many questions about one cell
    std::vector<Cell> jumpTargets_;
    Grid<int> jumperHolds_;  // how many jumpers hold each cell
    int jumperHoldCount_ = 0;
    OrderedMap<int, PieceColor> lastDropColors_;
};

}  // namespace engine
