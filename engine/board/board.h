// The board of the level being played: what is in each cell, in layers, the ways between them, and every
// question about that. It lives as long as its level; what belongs to a cell notes itself here while the
// board is being built. Matches, moves and hints are answered by the plain rules of match_finder.h and its
// neighbours over the view that this class keeps.
//
// Its sources are by topic: board.cpp (building, layers beside the obstacles), board_cells.cpp (what stands
// in a cell, and what can come there), board_moves.cpp, board_targets.cpp (cells and pieces for effects).
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>

#include "engine/board/cover.h"
#include "engine/board/ground_element.h"
#include "engine/board/jewel_pool.h"
#include "engine/board/landing_place.h"
#include "engine/board/rope.h"
#include "engine/core/ordered_map.h"
#include "engine/core/piece_color.h"
#include "engine/level/tall_level.h"
#include "engine/rules/board_view.h"
#include "engine/rules/cell_chain.h"
#include "engine/rules/game_define.h"
#include "engine/rules/grid.h"
#include "engine/rules/match.h"
#include "engine/rules/possible_moves.h"
#include "engine/rules/throw_targets.h"

namespace engine {

class Block;
class Ghost;
class Jewel;
class LevelConfig;
class LevelData;
class Teleporter;

class Board {
  public:
    Board();
    ~Board();
    Board(const Board&) = delete;

    void build(std::shared_ptr<LevelConfig> config);
    bool isBuilt = false;

    // --- its size, and the rows in view ---
    std::shared_ptr<LevelConfig> levelConfig;  // its file
    int columns = 0, rows = 0;
    int bottom = 0, top = 0;  // first and last row in view, both inclusive
    TallLevel tallLevel;      // the screens of a tall level
    bool onBoard(int c, int r) const { return c >= 0 && c < columns && r >= 0 && r < rows; }
    bool isShown(int r) const { return r >= bottom && r <= top; }
    bool isTall() const;
    bool isScreenHeld() const;

    // --- obstacles, by layer ---
    // Getters follow the board, setters the capacity of the grids.
    Grid<Ref<Block>> middleBlocks;
    Grid<Ref<Block>> topBlocks;
    Grid<Ref<Ghost>> ghosts;
    Block* middleBlockAt(int column, int row) const;
    Block* topBlockAt(int column, int row) const;
    Block* blockAt(int column, int row) const;
    Block* middleBlockInViewAt(int column, int row) const;
    Block* topBlockInViewAt(int column, int row) const;
    Block* blockInViewAt(int column, int row) const;
    Block* blockAtPosition(Vec3 position) const;
    Ghost* ghostAt(int column, int row) const;
    void setMiddleBlock(Block* block, int column, int row);
    void setTopBlock(Block* block, int column, int row);
    void setGhost(Ghost* ghost, int column, int row);
    void addBlock(int id, int column, int row);
    void addBlockToCome(int c, int r);
    void removeBlockToCome(int c, int r);
    bool hasBlockToCome(int c, int r) const;

    // --- what lies under and over them ---
    Grid<Ref<GroundElement>> grounds;
    Grid<Ref<Cover>> covers;
    Grid<Ref<Element>> curtains;
    Grid<bool> underWall;                        // below a wall or a curtain
    Grid<bool> underBoss;                        // below a boss
    std::vector<Ref<LaidElement>> laidElements;  // all of these; perhaps gone already
    Cover* coverAt(int c, int r) const;
    void setCover(int c, int r, Cover* element);
    GroundElement* groundAt(int c, int r) const;
    void setGround(int c, int r, GroundElement* element);
    Element* curtainAt(int c, int r) const;
    bool isUnderWall(int c, int r) const { return underWall.get(c, r); }
    // What is below something large neither matches nor is hit.
    bool isHidden(int c, int r) const { return underWall.get(c, r) || underBoss.get(c, r); }
    // Footprints count from the cell.
    using Footprint = std::vector<ItemConfig::FootprintCell>;
    void setUnderBoss(Cell cell, const Footprint& footprint, bool covered);
    void setUnderWall(Cell cell, const Footprint& footprint, bool covered);
    void setUnderCurtain(Cell cell, const Footprint& footprint, Ref<Element> curtain);  // none: uncovered

    // --- ropes, by rope key ---
    OrderedMap<int, Ref<Rope>> ropes;
    Rope* ropeAt(int column, int row, bool horizontal) const;
    Rope* ropeInViewAt(int column, int row, bool horizontal) const;
    std::array<Rope*, 4> ropesAround(Cell cell) const;  // on its edges, as far as they are in view
    bool hasRopes() const { return !ropes.empty(); }
    bool removeRope(int column, int row, bool horizontal);
    bool hasRope(int column, int row, bool horizontal, bool onlyLasting) const;
    bool hasRopeToHit(Cell p1, Cell p2) const;

    // --- pieces ---
    Jewel* jewelAt(int column, int row) const;
    Jewel* openJewelAt(int column, int row) const;  // none under a block, but for a chain
    Jewel* openJewelInViewAt(int column, int row) const;
    void addFruit(Ref<Jewel> fruit);
    void removeFruit(Ref<Jewel> fruit);

    // --- the ways of pieces ---
    std::shared_ptr<LevelData> levelData;        // never none
    OrderedMap<int, GravityLink*> gravityLinks;  // by cell key, in the order in which they were made
    std::vector<GravityLink*> entries;           // where new pieces enter
    GravityLink* gravityAt(int c, int r) const { return gravityMap_.get(c, r); }
    void addGravityLink(GravityLink& link);
    void clearGravityLinks();
    bool hasSpawner(int column, int row) const;
    Teleporter* teleporterAt(int column, int row) const;
    bool hasTeleporter(int column, int row) const;
    bool isFruitExit(int column, int row) const;
    bool isTeleportingOver() const;
    bool hasTeleporterEntrance(int column, int row) const;
    bool hasTeleporterExit(int column, int row) const;
    Teleporter* teleporterExitAt(int column, int row) const;
    bool willBeFilled(int column, int row) const;
    // Adds the cells that a piece falling from the cell can reach, in the order of its fall.
    void addFallCells(int column, int row, std::vector<Cell>& dropList);
    std::vector<Cell> entryCells() const;  // where new pieces enter, also from spawners

    // --- the state of a cell ---
    int cellType(int column, int row) const;  // a GameEnum::CellType
    bool isEmpty(int column, int row) const;  // the board has no cell there
    bool isCellReachable(int column, int row) const;
    bool isCovered(int column, int row) const;
    bool isCellLocked(int column, int row) const;
    bool isUnderBlock(int column, int row) const;
    bool canDropInto(int column, int row) const;
    bool isCellEmpty(int column, int row) const;
    bool isLevelTarget(GameEnum::TargetType type) const;  // its file asks for it

    // --- matches and moves ---
    // startId and targetId are the pieces of a swap; 0 stands for none. What comes back lives until the next
    // search, and has the length 0 when there is no match.
    const Match* findBestMatch(int startId, int targetId);
    const Match* bestMatchAt(int column, int row, int startId, int targetId);  // through that cell
    bool isSquare(int column, int row);  // the lower left cell of two by two of one colour
    const Match* firstMove();            // the first possible move
    std::vector<Match> possibleMoves();  // all of them, the most useful ones first
    // Whether anything about the piece itself forbids that it changes places.
    static bool isSwappable(const Jewel& jewel);
    const BoardView& boardView() { return view(Parts::all); }  // as it is now, until the next question
    // The kinds of moves as the automatic players number them.
    static inline MoveKinds moveKinds;

    // --- pieces and cells for effects, many of them at random ---
    Jewel* randomPlainJewel();
    Jewel* randomPowerUpJewel();
    std::vector<GoodsTarget> randomPlainJewelsApart(int num);
    std::vector<GoodsTarget> randomPlainJewels(int number, bool anywhere);
    std::vector<Ref<Jewel>> pickTrophyTargets(int number, PieceColor color);
    bool pickEmptyCells(int number, std::vector<Cell>& resultCell) const;
    std::vector<Cell> neighborCells(int c, int r, bool cross) const;
    std::vector<Cell> bombCells(int column, int row, bool big) const;
    std::vector<Cell> bombSquare(int c, int r, int side) const;
    // Numbers the cells by their distance from the seeds; answers the largest number.
    using WaveMap = std::array<std::array<int, 11>, 11>;
    static int numberWaves(std::span<const Cell> seeds, WaveMap& jewels);

    // Where something thrown lands; none while there is no such place on the screen that is shown.
    using Landing = std::optional<LandingPlace>;
    Landing landingPlace(bool ontoPieces = false);
    Landing landingPlaceOffPath();
    Landing landingPlaceNearEntry();                         // near the cells where pieces enter
    Landing landingPlaceAround(Cell cell, bool ontoPieces);  // which can't take it any more
    bool hasLandingPlace();
    // What stands in the cell, if anything, may be replaced.
    bool canLandAt(Cell cell) const;

    // --- cells that are kept for something ---
    Grid<bool> reservedCells;  // landing cells of thrown items
    bool isReserved(int c, int r) const { return reservedCells.get(c, r); }
    void setReserved(int c, int r, bool flag);
    bool isJumpTarget(Cell pos) const;
    void addJumpTarget(Cell pos);
    void removeJumpTarget(Cell pos);
    bool isHeldByJumper(int c, int r) const { return jumperHolds_.get(c, r) > 0; }
    void holdForJumper(int column, int row);
    void releaseFromJumper(int column, int row);
    bool hasJumperHolds() const { return jumperHoldCount_ > 0; }

    // --- colours that came last ---
    bool variesDropColors = false;
    void setLastDropColor(int c, int r, PieceColor color);
    PieceColor lastDropColor(int column, int row) const;
    void removeLastDropColor(int column, int row);

  private:
    // The view brought up to date: the flags of pieces alone, or those of cells, too.
    enum class Parts { pieces, all };
    const BoardView& view(Parts parts);
    const Match* bestMatch(int startId, int targetId);
    template <class Record>
    void setResult(const Record& record) {
        fillMatch(result_, record, [this](int c, int r) { return openJewelAt(c, r); });
    }
    Jewel* jewelAtIndex(BoardView::Index i) const;
    Landing reserve(BoardView::Index cell);
    std::vector<GoodsTarget> propsTargets(const CellList& cells) const;

    Grid<GravityLink*> gravityMap_;  // the links of gravityLinks, for the many questions about one cell
    std::vector<int> blocksToCome_;
    std::vector<Cell> jumpTargets_;
    Grid<int> jumperHolds_;  // how many jumpers hold each cell
    int jumperHoldCount_ = 0;
    OrderedMap<int, PieceColor> lastDropColors_;

    BoardView view_;
    MatchList matchList;
    Match result_;
};

}  // namespace engine
