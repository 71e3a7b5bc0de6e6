// The level being played: its grids of obstacles, its rules, its file, and every question about the board.
// Matches, moves and hints are answered by the plain rules of match_finder.h and its neighbours over the view
// that this class keeps. Windows that only want to know what a level holds use LevelSummary instead.
#pragma once

#include <memory>
#include <optional>

#include "engine/board/kw_map_data.h"
#include "engine/board/landing_place.h"
#include "engine/board/pool_manager.h"
#include "engine/level/mul_display.h"
#include "engine/rules/board_view.h"
#include "engine/rules/match.h"
#include "engine/rules/possible_moves.h"
#include "engine/rules/throw_targets.h"

namespace engine {

class Kw_Ghost;
class Kw_Teleporter;
class LevelData;

class Level {
  public:
    // Builds the board of a level from its file. levConfig stays none when the file can't be read.
    Level(int levelNumber, GameEnum::levelCategory category);

    Grid<Ref<Block>> BlockMap;  // middle layer
    Grid<Ref<Block>> topBlockMap;
    Grid<bool> trophyRejectFlagMap;  // landing cells of thrown items
    Grid<Ref<Kw_Ghost>> GhostMap;
    std::shared_ptr<const PoolManager::ColorSwitches> jewelCanBeDrop;  // the file's own table
    std::shared_ptr<const OrderedMap<GameEnum::jewelColor, int>> ProbabilityOfJewelDrop;
    int LevelNumber = 0;
    int MaxMoves = 0;
    bool PuzzleHide = false;
    int Columns = 9, Rows = 9;
    int RealColums = 8;
    float FixColums = 0;
    int Score2Star = 0, Score3Star = 0, TargetScore = 0;
    bool ShowHint = false;  // it has a tutorial
    int TimeLimit = 0, TimeLeft = 0;
    std::shared_ptr<N_LevelConfig> levConfig;
    std::shared_ptr<LevelData> levData;  // never none
    MulDisplay mulDisplay;               // the screens of a tall level

    static bool GetShowHintinLevel();  // the level being opened has a tutorial

    // Layers (level_cells.cpp). Getters follow the board, setters the capacity of the grids.
    Block* GetMiddleBlockAtLocation(int col, int row) const;
    Block* GetTopBlockAtLocation(int col, int row) const;
    Block* GetBlockAtLocation(int col, int row) const;
    Block* GetMiddleBlockAtLocationInView(int col, int row) const;
    Block* GetTopBlockAtLocationInView(int col, int row) const;
    Block* GetBlockAtLocationInView(int col, int row) const;
    Block* GetBlockAtPosition(Vec3 position) const;
    Kw_Ghost* GetGhostAtLocation(int col, int row) const;
    void SetBlockLocation(Block* block, int col, int row);
    void SetTopBlockLocation(Block* block, int col, int row);
    void SetGhostLocation(Kw_Ghost* ghost, int col, int row);
    void AddBlock(int id, int col, int row);

    Kw_Jewel* GetJewel(int col, int row, bool skipIceCover) const;
    Kw_Jewel* GetJewelInView(int col, int row) const;

    bool IsEmpty(int col, int row) const;  // the board has no cell there
    bool IsCellReachable(int col, int row) const;
    bool IsBeCover(int col, int row) const;
    bool IsCellLocked(int col, int row) const;
    bool IsCoverByBlock(int col, int row) const;
    bool IsCellCanDrop(int col, int row) const;
    bool IsCellEmpty(int col, int row) const;
    bool HaveSpawn(int col, int row) const;
    bool CanLeavesSpreadAtLocation(int col, int row);

    Kw_Teleporter* GetTeleporterAtLocation(int col, int row) const;
    bool HaveTeleporter(int col, int row) const;
    bool IsFruitDropLayer(int col, int row) const;
    bool TeleportersLanded() const;
    bool HaveTeleporterEntrance(int col, int row) const;
    bool HaveArriveTeleporter(int col, int row) const;
    Kw_Teleporter* GetOutTeleporter(int col, int row) const;

    bool AllowSideMoveGravity(int col, int row) const;
    bool GetMoveJewelInGravityPath(int col, int row) const;

    bool GetTrophyRejectFlag(int c, int r) const { return trophyRejectFlagMap.get(c, r); }
    void SetTrophyRejectFlag(int c, int r, bool flag);
    void AddLocationToDelaySetBlockList(int c, int r);
    void DeleteLocationFromDelaySetBlockList(int c, int r);
    bool IsExistDelaySetBlock(int c, int r) const;

    bool IsLevelType(GameEnum::TargetType t) const;
    LevelTargetInfo* GetLevelTargetInfo(GameEnum::TargetType t) const;
    bool IsGetAllTarget() const;
    std::vector<GameEnum::jewelColor> GetTargetsColor() const;
    bool CheckMine() const;
    bool IsMulDisplay() const;

    // Matches and moves (level_moves.cpp). startId and targetId are the pieces of a swap; 0 stands for none.
    // What comes back lives until the next search, and has the length 0 when there is no match.
    const Match* FindBestMatch(int startId, int targetId);
    const Match* FindBestMatchAtCoordinate(int column, int row, int startId,
                                           int targetId);  // through that cell
    bool CheckSquare(int column, int row);                 // the lower left cell of two by two of one colour
    const Match* GetHint();                                // the first possible move
    std::vector<Match> GetHintList();                      // all of them, the most useful ones first
    // Whether anything about the piece itself forbids that it changes places.
    static bool IsSwappable(const Kw_Jewel& jewel);
    // The kinds of moves as the automatic players number them.
    static inline MoveKinds moveKinds;

    // Pieces and cells chosen at random (level_targets.cpp).
    Kw_Jewel* GetRandomNonePowerUpJewel();
    Kw_Jewel* GetRandomPowerUpJewel();
    std::vector<PropsTargetJewel> GetRandomNonePowerUpJewelListAvoidClose(int num);
    std::vector<PropsTargetJewel> GetRandomNonePowerUpJewelList(int number, bool noSection);
    std::vector<KwVector2Int> GetBombSquarePos(int c, int r, int lenghtOfSide) const;

    // Where something thrown lands; none while there is no such place on the screen that is shown.
    using Landing = std::optional<LandingPlace>;
    Landing GetEleRejectTarget(bool ontoPieces = false);
    Landing GetEleRejectTargetNotOnSpawnPath();
    Landing GetRandomDropPosJewel();                                  // near the cells where pieces enter
    Landing GetJewelOrPosAround(KwVector2Int cell, bool ontoPieces);  // which can't take it any more
    bool HaveRejectTarget();
    // What stands in the cell, if anything, may be replaced.
    bool CanLandAt(KwVector2Int cell) const;

    // Adds the cells that a piece falling from the cell can reach, in the order of its fall.
    void GetDropPosList(int col, int row, std::vector<KwVector2Int>& dropList);
    std::vector<KwVector2Int> GetCellListCanDrop() const;  // where new pieces enter

  private:
    bool inBoard(int col, int row) const { return col >= 0 && col < Columns && row >= 0 && row < Rows; }
    // The view brought up to date: the flags of pieces alone, or those of cells, too.
    enum class Parts { pieces, all };
    const BoardView& view(Parts parts);
    const Match* bestMatch(int startId, int targetId);
    template <class Record>
    void setResult(const Record& record) {
        fillMatch(result_, record, [this](int c, int r) { return GetJewel(c, r, true); });
    }
    Kw_Jewel* jewelAt(BoardView::Index i) const;
    Landing reserve(BoardView::Index cell);
    std::vector<PropsTargetJewel> propsTargets(const CellList& cells) const;

    std::vector<int> _delaySetBlockCache;
    BoardView view_;
    MatchList matchList;
    Match result_;
};

}  // namespace engine
