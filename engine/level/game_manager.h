// The level controller: runs one level from its start to its end. There is one in the play scene, reached
// through GameManager::current. Its mode, and all state that pieces need without knowing it, live in
// KwMapData. Its operations are spread over files by topic, named at each group below.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/board/deal_rules.h"
#include "engine/board/level.h"
#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"
#include "engine/level/reports.h"
#include "engine/pieces/decay_drop_info_man.h"
#include "engine/pieces/gesture.h"
#include "engine/pieces/hit_args.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/base/clock.h"

namespace platform {
class AudioSource;
}

namespace engine {

class DisplaySize;
class JumperLineDisplay;
class Kw_JewelDropManager;
class LevelCell;
class LevelBackgroundDisplay;
class LineEffectControl;
class PlayNewSceneObjs;
class Spawn;

class GameManager : public Component {
    COMPONENT(GameManager, Component)
  public:
    GameManager();
    ~GameManager() override;
    static inline Ref<GameManager> current;

    static constexpr float flyEleTravelTime = 4;  // flying elements older than this are forgotten
    static constexpr float comboCount_INTERVAL = 0.2f;
    static constexpr double betweenShots = 0.4;  // of a piece that fires several missiles

    // --- parts it owns ---
    std::unique_ptr<PoolManager> poolManager;
    std::unique_ptr<Level> level;
    std::unique_ptr<Kw_JewelDropManager> jewelDropManager;
    Level* getLevel() const { return level.get(); }
    JumperLineDisplay& jumpLines() const { return *jumpLineDisplay_; }

    // --- hooks that the game sets ---
    std::function<bool(GameManager&, const CellHit&)> OnHitEvent;
    std::function<bool()> OnProcessUsedItemWhenGameStartEvent;  // places pre-level boosters; false: none

    // --- settings ---
    float BounceWaitTime = 0.2f;  // between the steps of the bonus at the end
    bool testMode = false;        // plays its own hints
    float testModeHintDelay = 1;
    bool SuperWIND_MILL = false;

    // --- state of the level ---
    bool HintHandShowBoo = false;  // a tutorial shows its hand: the idle hint waits
    float hintDelay = 5;
    bool GameRunning = false;       // the refill runs
    bool LastMoveVertical = false;  // the last swap was sideways: a line it makes is horizontal
    bool LastSilverVertical = false;
    bool IsQuickEnd = false;             // the player skips the bonus at the end
    bool headerTargetIsShowing = false;  // the panel of the targets covers the board: gestures don't count
    bool shoudSlideOut = false;          // the next frame ends the level by its mode
    bool someJewelMoved = false;
    bool visiableMove = false;  // a valid move that the work after a move has not taken up yet
    int swipingCount = 0;       // moves of pieces that scripts have under way
    int conveyoringCount = 0;
    float comboCount_timer = 0;
    LifeRef<Kw_Jewel> selectedJewel;  // under the present press

    // --- records for reports ---
    UserStartData UserLevelStart;
    UserEndData UserLevelEnd;
    UserPauseData UserPause;
    DateTime UserStartTime;           // when the level began
    int btime = 0;                    // seconds the level has spent paused
    std::array<int, 8> UseItemNum{};  // uses of each in-level booster
    int UseStepNum = 0;
    int NoMatchResetTimes_RECORD = 0, SwipNoPowerUPMoves_RECORD = 0, SwipHasPowerUPMoves_RECORD = 0;

    // --- life (gm_life.cpp) and events (gm_events.cpp) ---
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onQuit() override;
    void onDestroy() override;
    void OnGamePause(bool paused);
    GameEnum::GameModes GameMode() const { return KwMapData::Instance().gameMode(); }
    void setGameMode(GameEnum::GameModes mode) { KwMapData::Instance().setGameMode(mode); }
    bool IsLanded() const { return KwMapData::Instance().IsMapLanded(); }  // as noted last (gm_rest.cpp)
    bool isQuiet() const { return IsLanded() && !KwMapData::Instance().isAnythingInAir(); }
    bool hasEnded() const;  // the level, by its mode
    void setIsLanded(bool landed);
    bool IsJewelMoveableGameMode() const { return true; }
    bool CheckTarget(GameEnum::TargetType t) const { return KwMapData::Instance().CheckTarget(t); }
    void SetTestModeHintDelay() { testModeHintDelay = 0.1f; }
    void HintAllInLine(Vec3 endPosition, std::string_view color, int column, int row, bool leavesSpread,
                       bool horizontal);

    // --- start, deal and re-deal (gm_start.cpp, gm_deal.cpp, gm_colors.cpp) ---
    void StartGame();
    Sequence Spawn(bool initial, bool IsUseItem);
    Sequence SpawnBySaveData();
    Sequence FistGoIn();
    void CheckNoMoreMoves();
    void StartAutoProcessCo(bool spawning);
    bool CanBeReset(int column, int row) const;
    std::string_view GetRandomColorWithoutTriple(int column, int row);
    std::string_view GetRandomColorInConfigWithoutTriple(int column, int row, bool checkConfig,
                                                         std::span<const std::string_view> ignore = {});
    void CreatePowerUpJewel(int column, int row);
    std::string_view GetMostJewelColorAvoidRepetition();

    // --- each frame, the end, reports (gm_update.cpp, gm_reports.cpp) ---
    bool IsLevelCompleted();
    void OnOutOfMoves();
    void OnTimeUp();
    void OnMissionFailed(bool force);
    void QuickEndFun();
    void GameQuit();
    void SenData(GameEnum::JSON_MESSAGE_TYPE type);
    const std::array<std::string, 4>& GetPreItemArray() const { return UserLevelStart.item; }
    void CreateLogEvent();
    void UpdateDailyTask(std::string_view tag);

    // --- idle hint (gm_hint.cpp) ---
    void ShowHint();
    void ShowHintIn();  // as soon as the board has landed
    void CleanShowHint();

    // --- matches and cascades (gm_match.cpp) ---
    // With a match of length 0 the board may have come to rest, and the game's turn begins.
    void ProcessMatch(const Match& match);
    void ProcessBestMatch();  // of the whole board
    // One that the player has `paid` for clears also while a colour bomb shoots, when others wait.
    Sequence ProcessMatchWait2(Match match, bool matchRepeat, bool paid = false);
    Sequence ProcessMatch_OnJewelLand(LifeRef<Kw_Jewel> jewel);
    void OnJewelLand();
    bool IsJewelInMatch(const Kw_Jewel& jewel) const;

    // --- hits of cells, neighbours and ropes (gm_hits.cpp) ---
    bool OnHit(const CellHit& hit);
    void HitNeighbor(Kw_Jewel* jewel, int column, int row, int powerup, const CellKeys& skipNeighborPos);
    void RopesHit(int col, int row, bool mortalStrike);
    Kw_Jewel* SpawnAJewel(int col, int row);

    // --- lines, bombs, missiles, waves (gm_effect_hits.cpp) ---
    // Each effect has a number; -1 stands for the next one.
    Sequence LineExplosion(LifeRef<Kw_Jewel> jewel, KwVector2Int center, Ref<LineEffectControl> beam,
                           bool horizontal, bool IsLeavesSpread, int effectHitIndex = -1);
    struct BoomArea {
        LifeRef<Kw_Jewel> jewel;
        int column, row;
        int powerUp;              // BOMB or COMBIN_BOMB
        bool isGameOnHit = true;  // hits its own cell, too
        bool isLeavesSpread = false;
        int effectHitIndex = -1;
    };
    Sequence BoomExplosion(BoomArea area);
    Sequence MissileCrossHit(LifeRef<Kw_Jewel> jewel, KwVector2Int center, bool IsLeavesSpread);
    void HitOnePosition(Kw_Jewel* jewel, int column, int row, bool isLeavesSpread, int effectHitIndex);
    Sequence HitAllCellByDistance(KwVector2Int center, bool IsLeavesSpread, int effHitIndex);
    // Wave by wave, from the cells that have the number 2 to those with the last one.
    Sequence HitAllCell(KwMapData::WaveMap jewelMap, int startNumberMax, bool IsLeavesSpread,
                        int effHitIndex);
    // The cells of the view that have this number.
    void HitCellByValue(const KwMapData::WaveMap& jewelMap, int value, bool IsLeavesSpread, int effHitIndex);

    // --- camera, screens and fades (gm_camera.cpp), effects (gm_effects.cpp) ---
    DisplaySize* displaySize();
    bool IsNeedToNextDisplay() const;
    void MoveToNextDisplay();  // as soon as this one rests
    void SlideOut() { shoudSlideOut = true; }
    void fadeMusic();  // before the jingle of a level's end
    Sequence Camera_LevelEnd_MoveOut();
    void SetAll_JewelAndBlock_Invisible();
    bool popUpCell(KwVector2Int cell);  // what was invisible there; true when there is anything
    void PhoneVibrateInMatch(int kind);
    void ShowSwipe_Effect(Kw_Jewel& target, int destinationcol, int destinationrow);
    void AirWaves(int column, int row,
                  int moveType);  // pushes a piece up (0), up right (1) and on round to 7

    // --- swaps (gm_swipe.cpp, gm_move_rules.cpp) and in-level boosters (gm_boosters.cpp) ---
    void OnSwipe(const Gesture& gesture);
    void SwipeJewels(Kw_Jewel& target, Kw_Jewel& destination, bool glove, bool isBug = false);
    void SwipeJewelsPos(Kw_Jewel& target, KwVector2Int destination, bool swipeByGlove);
    // The neighbour cell in the direction of a swipe, and the piece in view there.
    Kw_Jewel* GetActionDestinationJewel(const Kw_Jewel& startJewel, Actions action, KwVector2Int& cell) const;
    void OnValidSwipe();
    // May two pieces change places, may a piece go to a cell? With `swingRopes` a rope in the way swings.
    bool IsMoveValid(Kw_Jewel* target, Kw_Jewel* destination, bool swingRopes);
    bool IsMoveValid(Kw_Jewel* jewel, int targetPosCol, int targetPosRow, bool swingRopes);
    // The match that lets a piece stay where it moved; none: it goes back.
    const Match* CheckSwipeBack(bool swipeByGlove, int jewelId);
    void HitJewel(int column, int row);
    void FirstValidOperation();  // the attempt costs a life
    void processBooster(Kw_Jewel* jewel, std::string_view booster, Actions action);
    void processBooster(int col, int row, std::string_view booster);

    // --- moves by scripts and tools (gm_scripted.cpp) ---
    // The two change places; `time` below 0 is that of a swap.
    Sequence SwipBlockAndJewel(Ref<Block> block, LifeRef<Kw_Jewel> jewel, float time = -1,
                               Ease ease = Ease::outQuint);
    Sequence SwipBlockAndPosMove(Ref<Block> block, KwVector2Int cell, float time = -1,
                                 Ease ease = Ease::outQuint);
    void AutoOperationSwip(int fromCol, int fromRow, int toCol, int toRow, int operationType);
    void AutoTestRobotUseHammer();            // on every cell
    void AutoTestRobotUseHammerAviodJewel();  // on every cell without a plain piece

    // --- the board at rest (gm_rest.cpp) ---
    bool isPlayersTurn() const;  // nothing moves, and the player may: whoever waits to act waits for this
    bool isSettled() const;      // nothing moves, nor will before somebody's turn

    // --- refill (gm_refill.cpp) ---
    const PoolManager::ColorSwitches& GetJewelCanDrop() const;
    bool CanDrop() const;   // some cell where pieces enter is empty
    bool UpdateAllJewel();  // deals the board again, if it is the player's turn
    void DecayUpdate(Kw_Jewel& jewel);
    void SetDropDecayNum();             // before the deal: help after lost tries (gm_protection.cpp)
    DecayDropInfoMan decayDropInfoMan;  // a part of it

  private:
    using Pieces = std::vector<Ref<Kw_Jewel>>;

    static const EventTable<GameManager> events;
    void setBeCover(const Payload& p, bool cover);
    void setGhostWall(const Payload& p);
    void setReCurtain(const Payload& p);
    Sequence DelaySetBlock(Ref<Block> block, int column, int row, float delay);
    bool isHeld() const;     // something runs that will move the board again
    bool noteLanded();       // whether every piece has
    void handOver();         // the rested board, to the game
    Sequence clearMatch(Match match, bool matchRepeat, bool paid);
    Kw_Jewel* choosePowerUpPiece(const Match& match);
    void fireDyes(const Match& match);

    void hitNeighborCell(const LifeRef<Kw_Jewel>& from, KwVector2Int cell, int powerup);
    bool hitCellByLine(const LifeRef<Kw_Jewel>& from, KwVector2Int cell, bool& leaves, int effect);
    Sequence AddMissileAttack(std::string color, Vec3 pos, KwVector2Int cell,
                              std::shared_ptr<const Missileinfo> info, int missileCount);

    static void showInScene(Ref<Object> PlayNewSceneObjs::*object, bool shown);
    void logStep(std::string_view step) const;
    void clearLastLevel();
    void showMovesOrTime();
    bool beginsWithTutorial() const;
    Sequence moveOn();
    SequenceHandle movingOn_;
    Sequence showGround(bool behindGoals);
    Sequence popUpPieces();

    void prepareDeal(bool initial);
    bool pickUp(KwVector2Int cell, Pieces& taken);
    void finishDeal();
    static bool canBeDealtAgain(const Kw_Jewel& jewel);
    Pieces rebuild(Pieces taken, const Grid<bool>& cleared, bool IsUseItem);
    void ResetJewel(Kw_Jewel& jewel, KwVector2Int cell, bool show);
    void CreateItem(int column, int row);
    void setBlocks(const LevelCell& cell);
    void noteTutorialShown();
    PieceColor colorAt(KwVector2Int cell) const;

    void endLevelByMode();
    bool winIfComplete();
    std::optional<PauseHold> askingForMoves_;  // whether the player wants more of them
    float fullHintDelay() const;
    void updateHintDelay();
    Sequence waitForTimeOver();
    Sequence waitForQuit();

    Sequence ShowHintWait();
    void pointAt(const Match& move);
    std::vector<Kw_Jewel*> findTaps() const;

    void touch(Vec3 position);
    void tapJewel(Kw_Jewel& jewel);
    void swipeJewel(Kw_Jewel& jewel, Actions action);
    bool ropeInWay(KwVector2Int from, KwVector2Int to, bool swing) const;
    bool useBooster(Kw_Jewel& jewel, KwVector2Int cell, Actions action);  // false: the gesture is ignored
    bool useBoosterOnEmptyCell(KwVector2Int cell, Actions action);
    void putLilipad(int column, int row);
    void moveBlock(Block& block, KwVector2Int cell);

    bool refillRuns() const;
    bool isOpenEntry(const GravityInfo& entry) const;
    void DropJewels();
    void dropFromSpawn(engine::Spawn& spawn);
    void dropFromEntry(const GravityInfo& entry);
    Kw_Jewel* dropItem(const std::shared_ptr<N_ItemConfig>& config, KwVector2Int cell, GameEnum::eleDir dir,
                       const std::shared_ptr<DropPathInfo>& path);
    std::vector<std::string_view> ignoredColors(int column, int row) const;

    std::unique_ptr<LevelBackgroundDisplay> levBackgroundDisplay_;
    std::unique_ptr<JumperLineDisplay> jumpLineDisplay_;
    Ref<AudioSource> levelMusic_;
    std::vector<Match> TempHintList_;
    float curShowHintIndex_ = 0;  // a half more for each time that a hint was shown
    bool spawing_ = false;        // a deal runs
    bool initing_ = false;        // the level's start runs
    int matchRuns_ = 0;           // matches that are being processed
    ColorSet colorsPicked_;       // taken by a colour bomb that is still at work
    int swipStep_ = 0;
};

}  // namespace engine
