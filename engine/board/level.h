// The level being played: its grids of obstacles, its rules, its file, and every question about the board.
// Matches, moves and hints are answered by the plain rules of match_finder.h and its neighbours over the view
// that this class keeps. Windows that only want to know what a level holds use LevelSummary instead.
#pragma once

#include <memory>

#include "engine/board/board_view.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/level_data.h"
#include "engine/board/match.h"
#include "engine/board/pool_manager.h"
#include "engine/level/mul_display.h"

namespace engine {

class FakeJewel;
class Kw_Ghost;

class Level {
  public:
    // Builds the board of a level from its file. levConfig stays none when the file can't be read.
    Level(int levelNumber, GameEnum::levelCategory category);

    Grid<Ref<Block>> BlockMap;  // middle layer
    Grid<Ref<Block>> topBlockMap;
    Grid<bool> trophyRejectFlagMap;      // landing cells of thrown items
    Grid<std::string_view> colorChache;  // colours dealt so far
    Grid<Ref<Kw_Ghost>> GhostMap;
    std::shared_ptr<const PoolManager::ColorSwitches> jewelCanBeDrop;  // the file's own table
    std::shared_ptr<const OrderedMap<GameEnum::jewelColor, int>> ProbabilityOfJewelDrop;
    OrderedMap<int, Ref<FakeJewel>> fakeGoDict;  // marks that missiles aim at in empty cells, by cell key
    int LevelNumber = 0;
    int MaxMoves = 0;
    int MovesLeft = 0;
    bool PuzzleHide = false;
    int Columns = 9, Rows = 9;
    int RealColums = 8;
    float FixColums = 0;
    int Score2Star = 0, Score3Star = 0, TargetScore = 0;
    bool ShowHint = false;  // it has a tutorial
    int TimeLimit = 0, TimeLeft = 0;
    std::shared_ptr<N_LevelConfig> levConfig;
    std::unique_ptr<LevelData> levData;
    MulDisplay mulDisplay;  // the screens of a tall level

    static bool GetShowHintinLevel();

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
    bool HaveSpawn(int col, int row) const { return levData->HaveSpawn(col, row); }
    bool CanLeavesSpreadAtLocation(int col, int row) const;

    Kw_Teleporter* GetTeleporterAtLocation(int col, int row) const;
    bool HaveTeleporter(int col, int row) const;
    bool HaveTeleporterEntrance(int col, int row) const;
    bool HaveArriveTeleporter(int col, int row) const;
    Kw_Teleporter* GetOutTeleporter(int col, int row) const;

    bool AllowSideMoveGravity(int col, int row) const;
    bool GetMoveJewelInGravityPath(int col, int row) const;
    bool HaveJewelCanFall() const;

    bool GetTrophyRejectFlag(int c, int r) const { return trophyRejectFlagMap.get(c, r); }
    void SetTrophyRejectFlag(int c, int r, bool flag);
    void AddLocationToDelaySetBlockList(int c, int r);
    void DeleteLocationFromDelaySetBlockList(int c, int r);
    bool IsExistDelaySetBlock(int c, int r) const;

    void ResetColorCache() { colorChache.fill(""); }
    void SetColorToCache(int c, int r, std::string_view color) { colorChache.set(c, r, color); }

    bool IsLevelType(GameEnum::TargetType t) const;
    LevelTargetInfo* GetLevelTargetInfo(GameEnum::TargetType t) const;
    bool IsGetAllTarget() const;
    std::vector<GameEnum::jewelColor> GetTargetsColor() const;
    int getGridLength() const { return std::max(Columns, Rows); }
    bool CheckMine() const;
    bool IsMulDisplay() const;

    // Matches and moves (level_moves.cpp). A match lives until the next search; keep a copy.
    const Match* FindBestMatch(int startId, int targetId);
    std::vector<Match> GetHintList();
    const std::vector<Match>& getdPossibeMovesList();
    // Throws and slides (level_targets.cpp).
    Kw_Jewel* GetRandomJewel(std::string_view color);

  private:
    void InitTargetDict();
    void InitItemStatics();
    void applyMovesRule(GameEnum::levelCategory category);
    const BoardView& view();  // brought up to date with the pieces

    std::vector<int> _delaySetBlockCache;
    BoardView view_;
    MatchList matchList;
};

}  // namespace engine
