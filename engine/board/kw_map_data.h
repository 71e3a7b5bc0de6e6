// The live state of the level being played: size and rows in view, mode, the flags and counters with which
// running effects hold the board still, and the registries by cell. There is one, for the whole program; each
// level resets its part of it.
#pragma once

#include <array>
#include <span>

#include "engine/board/ele_cover_base.h"
#include "engine/board/level_target_info.h"
#include "engine/board/rope.h"
#include "engine/board/under_ground_ele.h"
#include "engine/core/ordered_map.h"
#include "engine/core/singleton.h"
#include "engine/rules/cell_chain.h"
#include "engine/rules/game_define.h"
#include "engine/rules/grid.h"

namespace engine {

class Kw_Jewel;
class Block;
class N_LevelConfig;

class KwMapData : public Singleton<KwMapData> {
  public:
    // --- the level and its size ---
    std::shared_ptr<N_LevelConfig> levConfig;
    int id = 0;
    int col = 0, row = 0;     // columns and rows of the board
    int bottom = 0, top = 0;  // first and last row in view, both inclusive
    int maxLevel = 0;         // highest level of the map
    bool createBySaveData = false;
    int availableGirdCount = 0;
    int switchLock = 0;

    // --- registries by cell ---
    Grid<bool> ghostWallCover;  // below a wall or a curtain
    Grid<bool> beCover;         // below a boss
    Grid<Ref<EleBase>> ReCurtainCover;
    Grid<Ref<UnderGroundEle>> underGroundMap;
    Grid<Ref<EleCoverBase>> coverMap;
    std::vector<Ref<LaidEle>> laidElements;  // all that lies under and over the cells; perhaps gone already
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
    int IsFly = 0;                      // things in the air, see engine/level/in_the_air.h
    int ejectCount = 0;                 // those of them that land on the board
    int isDyeShooting = 0;              // drops of dye in the air; pieces wait for them
    int eventCountSkipJewelUpdate = 0;  // pieces skip their fall
    int eventCountSkipJewelSwip = 0;    // swaps are refused
    int eventCountSkipNoMoveCheck = 0;  // no search for a board without moves
    bool allowMove = false;
    int flyingEleCount = 0;
    double lastFlyEleTime = 0;
    bool hitingAll = false;
    bool hitingAllByBigWindmill = false;
    bool shakeOrbWaitTimeBoo = false;
    bool IsEffectBombTime = false;
    // Changes with every Reset, so that guards of an earlier level leave the counters alone.
    uint32_t generation = 0;

    // --- moves and score ---
    int ComboCount = 0;
    int score = 0;
    bool updateOnce = false;  // the move count changed and nothing has answered yet
    int comboHitCounter = 0;
    int effectHitIndex = 0;  // number of the last area effect
    int ejectIndex = 0;      // number of the last landing place
    int visiableMoveCount = 0;
    int moveCount = 0;
    int BananaLeft = 0, BananaCount = 0;
    int dropDecayNum = 0, dropDecayRound = 0;

    // --- choices of the game for this level ---
    int beginChooseOne = 0, beginChooseTwo = 0, beginChooseThree = 0;
    bool haveAdDoubleMissile = false;
    std::string activeBooster;  // "Glove", "Lightening", "HVHit" or empty
    bool isShowBannerInLevel = false;
    bool hintManagerVisiable = false;
    bool doubleCollectItem = false;
    bool canCollectJewelItem = false;
    bool canMakePowerUpItem = false;
    bool enableNoContinuousDrop = false;

    bool isDoubleMissile() const;

    void Init(int pId, int c, int r);  // a new level's board
    void Reset();                      // a new level controller
    int GetSavedMaxLevel() const;
    void SetMaxLevel(int level);

    // Inside the board; inside the capacity of every grid.
    bool onBoard(int c, int r) const { return c >= 0 && c < col && r >= 0 && r < row; }

    int GetCellType(int col, int row) const;  // a GameEnum::cellType
    bool IsEmpty(int col, int row) const;     // no cell there
    GravityInfo* GetGravityInfo(int c, int r) const { return _gravityMap.get(c, r); }
    void AddGravityInfo(GravityInfo& link);
    void ClearGravityInfo();
    bool HaveTeleportesEntrance(int col, int row) const;
    bool IsMapLanded() const { return isLanded && ejectCount == 0; }      // as noted last
    bool isAnythingInAir() const { return IsFly || flyingEleCount > 0; }  // collected, or about to strike

    bool isShown(int r) const { return r >= bottom && r <= top; }  // a row, on the present screen
    bool IsGhostWallCover(int c, int r) const;
    // What is below something large neither matches nor is hit.
    bool isHidden(int c, int r) const { return ghostWallCover.get(c, r) || beCover.get(c, r); }
    EleCoverBase* GetEleCoverBaseAtLocation(int c, int r) const;
    void SetEleCoverBaseAtLocation(int c, int r, EleCoverBase* ele);
    UnderGroundEle* GetUnderGroundAtLocation(int c, int r) const;
    void SetUnderGroundAtLocation(int c, int r, UnderGroundEle* ele);
    EleBase* GetRecurtainAtLocation(int c, int r) const;

    Rope* GetRope(int column, int pRow, bool horizontal) const;
    Rope* GetRopeInView(int column, int row, bool horizontal) const;
    bool ExistRope() const { return !ropeDict.empty(); }
    bool RemoveRope(int column, int row, bool horizontal);
    bool IsRopeExists(int _column, int _row, bool _horizontal, bool checkWaitingforDestroy) const;
    bool ExistRopeWhichCanBeHitted(KwVector2Int p1, KwVector2Int p2) const;

    Kw_Jewel* GetJewelInView(int c, int r) const;
    Block* GetTopBlockAtLocationInView(int c, int r) const;
    bool GetLeavesSpreadAtLocationBomb(int column, int row) const;

    std::vector<Ref<Kw_Jewel>> GetRandomNonePowerUpJewelList2(int number, std::string_view outColor);
    bool GetRandomEmptyCell(int number, std::vector<KwVector2Int>& resultCell) const;

    std::vector<KwVector2Int> GetNeighborCells(int c, int r, bool cross) const;
    std::vector<KwVector2Int> GetNeighborCellsBombDiamond(int pColumn, int pRow, bool big) const;
    // Numbers the cells by their distance from the seeds; answers the largest number.
    using WaveMap = std::array<std::array<int, 11>, 11>;
    static int CreateCenterToSides(std::span<const KwVector2Int> seeds, WaveMap& jewels);

    bool IsLevelType(GameEnum::TargetType t) const { return targetInfoDict.contains(t); }
    bool CheckTarget(GameEnum::TargetType tt) const;

    bool IsJumperLock(KwVector2Int pos) const;
    void AddJumperLock(KwVector2Int pos);
    void RemoveJumperLock(KwVector2Int pos);
    void ClearJumperLock() { _jumperLock.clear(); }
    bool IsJumperLockCell(int c, int r) const { return _jumperLockGirds.get(c, r) > 0; }
    void AddJumperLockCell(int col, int row);
    void RemoveJumperLockCell(int col, int row);
    void ClearJumperLockCell();
    bool IsJumperLockCellExist() const { return _jumperLockGirdCount > 0; }

    void AddColorToDropColorDict(int c, int r, GameEnum::jewelColor color);
    GameEnum::jewelColor GetLastDropColor(int col, int row) const;
    void RemoveLastDropColor(int col, int row);

  private:
    GameEnum::GameModes gameMode_{};
    Grid<GravityInfo*> _gravityMap;  // the links of gravityDict, for the many questions about one cell
    std::vector<KwVector2Int> _jumperLock;
    Grid<int> _jumperLockGirds;  // how many jumpers hold each cell
    int _jumperLockGirdCount = 0;
    OrderedMap<int, GameEnum::jewelColor> _lastDropColor;
};

}  // namespace engine
