// The level being played: its grids of obstacles, its rules, its file, and every question about the board.
// Matches, moves and hints are answered by the plain rules of match_finder.h and its neighbours over the view
// that this class keeps. Windows that only want to know what a level holds use LevelSummary instead.
#pragma once

#include <memory>
#include <optional>

#include "engine/board/board_state.h"
#include "engine/board/jewel_pool.h"
#include "engine/board/landing_place.h"
#include "engine/core/piece_color.h"
#include "engine/level/tall_level.h"
#include "engine/rules/board_view.h"
#include "engine/rules/match.h"
#include "engine/rules/possible_moves.h"
#include "engine/rules/throw_targets.h"

namespace engine {

class Ghost;
class Teleporter;
class LevelData;

class Level {
  public:
    // Builds the board of a level from its file. levelConfig stays none when the file can't be read.
    Level(int levelNumber, GameEnum::LevelCategory category);

    Grid<Ref<Block>> middleBlocks;  // middle layer
    Grid<Ref<Block>> topBlocks;
    Grid<bool> reservedCells;  // landing cells of thrown items
    Grid<Ref<Ghost>> ghosts;
    std::shared_ptr<const JewelPool::ColorSwitches> colorSwitches;  // the file's own table
    std::shared_ptr<const OrderedMap<PieceColor, int>> colorWeights;
    int levelNumber = 0;
    int maxMoves = 0;
    bool needsPuzzles = false;
    int columns = 9, rows = 9;
    int realColumns = 8;
    float cameraShift = 0;
    int twoStarScore = 0, threeStarScore = 0, targetScore = 0;
    bool isLesson = false;  // it has a tutorial
    int timeLimit = 0;
    std::shared_ptr<LevelConfig> levelConfig;
    std::shared_ptr<LevelData> levelData;  // never none
    TallLevel tallLevel;                   // the screens of a tall level

    static bool hasTutorial();  // the level being opened has a tutorial

    // Layers (level_cells.cpp). Getters follow the board, setters the capacity of the grids.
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
    // What is below something large. Footprints count from the cell.
    using Footprint = std::vector<ItemConfig::FootprintCell>;
    void setUnderBoss(Cell cell, const Footprint& footprint, bool covered);
    void setUnderWall(Cell cell, const Footprint& footprint, bool covered);
    void setUnderCurtain(Cell cell, const Footprint& footprint, Ref<Element> curtain);  // none: uncovered
    void addFruit(Ref<Jewel> fruit);
    void removeFruit(Ref<Jewel> fruit);

    Jewel* jewelAt(int column, int row, bool skipIceCover) const;
    Jewel* jewelInViewAt(int column, int row) const;

    bool isEmpty(int column, int row) const;  // the board has no cell there
    bool isCellReachable(int column, int row) const;
    bool isCovered(int column, int row) const;
    bool isCellLocked(int column, int row) const;
    bool isUnderBlock(int column, int row) const;
    bool canDropInto(int column, int row) const;
    bool isCellEmpty(int column, int row) const;
    bool hasSpawner(int column, int row) const;
    bool leavesBlockedAt(int column, int row);

    Teleporter* teleporterAt(int column, int row) const;
    bool hasTeleporter(int column, int row) const;
    bool isFruitExit(int column, int row) const;
    bool isTeleportingOver() const;
    bool hasTeleporterEntrance(int column, int row) const;
    bool hasTeleporterExit(int column, int row) const;
    Teleporter* teleporterExitAt(int column, int row) const;

    bool canBeFilledFromSide(int column, int row) const;
    bool willBeFilled(int column, int row) const;

    bool isReserved(int c, int r) const { return reservedCells.get(c, r); }
    void setReserved(int c, int r, bool flag);
    void addBlockToCome(int c, int r);
    void removeBlockToCome(int c, int r);
    bool hasBlockToCome(int c, int r) const;

    bool hasTarget(GameEnum::TargetType t) const;
    LevelTarget* targetOf(GameEnum::TargetType t) const;
    bool hasMetAllTargets() const;
    std::vector<PieceColor> targetColors() const;
    bool isScreenHeld() const;
    bool isTall() const;

    // Matches and moves (level_moves.cpp). startId and targetId are the pieces of a swap; 0 stands for none.
    // What comes back lives until the next search, and has the length 0 when there is no match.
    const Match* findBestMatch(int startId, int targetId);
    const Match* bestMatchAt(int column, int row, int startId,
                             int targetId);  // through that cell
    bool isSquare(int column, int row);      // the lower left cell of two by two of one colour
    const Match* firstMove();                // the first possible move
    std::vector<Match> possibleMoves();      // all of them, the most useful ones first
    // Whether anything about the piece itself forbids that it changes places.
    static bool isSwappable(const Jewel& jewel);
    const BoardView& boardView() { return view(Parts::all); }  // as it is now, until the next question
    // The kinds of moves as the automatic players number them.
    static inline MoveKinds moveKinds;

    // Pieces and cells chosen at random (level_targets.cpp).
    Jewel* randomPlainJewel();
    Jewel* randomPowerUpJewel();
    std::vector<GoodsTarget> randomPlainJewelsApart(int num);
    std::vector<GoodsTarget> randomPlainJewels(int number, bool anywhere);
    std::vector<Cell> bombSquare(int c, int r, int side) const;

    // Where something thrown lands; none while there is no such place on the screen that is shown.
    using Landing = std::optional<LandingPlace>;
    Landing landingPlace(bool ontoPieces = false);
    Landing landingPlaceOffPath();
    Landing landingPlaceNearEntry();                         // near the cells where pieces enter
    Landing landingPlaceAround(Cell cell, bool ontoPieces);  // which can't take it any more
    bool hasLandingPlace();
    // What stands in the cell, if anything, may be replaced.
    bool canLandAt(Cell cell) const;

    // Adds the cells that a piece falling from the cell can reach, in the order of its fall.
    void addFallCells(int column, int row, std::vector<Cell>& dropList);
    std::vector<Cell> entryCells() const;  // where new pieces enter

  private:
    bool inBoard(int column, int row) const {
        return column >= 0 && column < columns && row >= 0 && row < rows;
    }
    // The view brought up to date: the flags of pieces alone, or those of cells, too.
    enum class Parts { pieces, all };
    const BoardView& view(Parts parts);
    const Match* bestMatch(int startId, int targetId);
    template <class Record>
    void setResult(const Record& record) {
        fillMatch(result_, record, [this](int c, int r) { return jewelAt(c, r, true); });
    }
    Jewel* jewelAtIndex(BoardView::Index i) const;
    Landing reserve(BoardView::Index cell);
    std::vector<GoodsTarget> propsTargets(const CellList& cells) const;

    std::vector<int> blocksToCome_;
    BoardView view_;
    MatchList matchList;
    Match result_;
};

}  // namespace engine
