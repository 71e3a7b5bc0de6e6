// The level controller: runs one level from its start to its end. There is one in the play scene, reached
// through GameManager::current. Its mode, and all state that pieces need without knowing it, live in
// KwMapData. Its operations are spread over files by topic: gm_life.cpp, gm_events.cpp, gm_deal.cpp,
// gm_update.cpp, gm_hint.cpp, gm_match.cpp, gm_hits.cpp, gm_effect_hits.cpp, gm_camera.cpp, gm_shake.cpp,
// gm_swipe.cpp, gm_refill.cpp, gm_scripted.cpp.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/board/level.h"
#include "engine/core/event_system.h"
#include "engine/level/reports.h"
#include "engine/pieces/gesture.h"
#include "engine/pieces/hit_args.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

class DecayDropInfoMan;
class DisplaySize;
class JumperLineDisplay;
class Kw_JewelDropManager;
class LevelBackgroundDisplay;
class LineEffectControl;

class GameManager : public Component {
    COMPONENT(GameManager, Component)
  public:
    GameManager();
    ~GameManager() override;
    static inline Ref<GameManager> current;

    static constexpr float flyEleTravelTime = 4;  // flying elements older than this are forgotten
    static constexpr float comboCount_INTERVAL = 0.2f;

    // --- parts it owns ---
    std::unique_ptr<PoolManager> poolManager;
    std::unique_ptr<Level> level;
    std::unique_ptr<Kw_JewelDropManager> jewelDropManager;
    std::unique_ptr<DecayDropInfoMan> decayDropInfoMan;
    Level* getLevel() const { return level.get(); }

    // --- hooks that the game sets ---
    std::function<bool(GameManager&, const CellHit&)> OnHitEvent;
    std::function<bool()> OnProcessUsedItemWhenGameStartEvent;

    // --- settings ---
    float ShowScale = 0.95f, ShowMoveTime = 1, BounceWaitTime = 0.2f;
    bool testMode = false;  // plays its own hints
    float testModeHintDelay = 1;
    bool SuperWIND_MILL = false;

    // --- state of the level ---
    bool allowHint = false, HintHandShowBoo = false;
    float hintDelay = 5;
    bool GameRunning = false;       // the refill runs
    bool LastMoveVertical = false;  // the last swap was sideways: a line it makes is horizontal
    bool LastSilverVertical = false;
    bool AddBananaOnce = false;
    bool IsQuickEnd = false;
    bool headerTargetIsShowing = false;
    bool shoudSlideOut = false;  // the next frame ends the level by its mode
    bool someJewelMoved = false;
    bool visiableMove = false;  // a valid move that the work after a move has not taken up yet
    int swipingCount = 0;
    int conveyoringCount = 0;
    int dropDecayCurTimesFromStart = 0;
    float comboCount_timer = 0;
    float deltaTime = 0;
    Ref<Kw_Jewel> selectedJewel;

    // --- records for reports ---
    UserStartData UserLevelStart;
    UserEndData UserLevelEnd;
    UserPauseData UserPause;
    int btime = 0;
    std::array<int, 8> UseItemNum{};
    int UseStepNum = 0;
    int NoMatchResetTimes_RECORD = 0, SwipNoPowerUPMoves_RECORD = 0, SwipHasPowerUPMoves_RECORD = 0;

    // --- life and events (gm_life.cpp, gm_events.cpp) ---
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onQuit() override;
    void onDestroy() override;
    void OnGamePause(bool paused);
    GameEnum::GameModes GameMode() const { return KwMapData::Instance().gameMode; }
    void setGameMode(GameEnum::GameModes mode) { KwMapData::Instance().gameMode = mode; }
    bool IsLanded() const { return KwMapData::Instance().IsMapLanded(); }
    void setIsLanded(bool landed);
    bool IsJewelMoveableGameMode() const { return true; }

    // --- start, deal and re-deal (gm_deal.cpp) ---
    void StartGame();
    Sequence Spawn(bool initial, bool IsShowNoMatch, bool IsUseItem);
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

    // --- each frame, the end, reports (gm_update.cpp) ---
    bool IsLevelCompleted();
    void OnOutOfMoves();
    void OnTimeUp();
    void OnMissionFailed(bool force);
    void QuickEndFun();
    void GameQuit();
    void SenData(GameEnum::JSON_MESSAGE_TYPE type);
    std::array<std::string, 4> GetPreItemArray() const;
    void CreateLogEvent();
    void UpdateDailyTask(std::string_view tag);

    // --- idle hint (gm_hint.cpp) ---
    Sequence ShowHint();
    void ShowHintIn();
    void CleanShowHint();

    // --- matches and cascades (gm_match.cpp) ---
    void ProcessMatch(const Match& match);
    Sequence ProcessMatchWait2(Match match, bool matchRepeat);
    Sequence ProcessMatch_OnJewelLand(Ref<Kw_Jewel> jewel);
    void OnJewelLand();
    bool NeedProcessMatch();
    void CheckProcessMatch();
    bool IsJewelInMatch(const Kw_Jewel& jewel) const;
    bool isInProcessMatchCo() const { return isInProcessMatchCo_; }
    void setInProcessMatchCo(bool value);  // clearing it looks for a board without moves

    // --- hits of cells, neighbours and ropes (gm_hits.cpp) ---
    bool OnHit(const CellHit& hit);
    void HitNeighbor(Kw_Jewel* jewel, int column, int row, int powerup, const CellKeys& skipNeighborPos);
    void RopesHit(int col, int row, bool mortalStrike);
    Kw_Jewel* SpawnAJewel(int col, int row);

    // --- lines, bombs, missiles, waves (gm_effect_hits.cpp) ---
    void StartLineexplosion(Kw_Jewel* jewel, int column, int row, LineEffectControl* eff, bool horizontal,
                            bool usePos, bool IsLeavesSpread, bool hitAll);
    struct BoomArea {
        Ref<Kw_Jewel> jewel;
        int column, row;
        std::string color;
        int powerUp;
        bool isGameOnHit = true, isEffectHit = true, isLeavesSpread = false;
        Vec3 pos;
        CellKeys skipNeighborPos;
        int effectHitIndex = -1;
    };
    Sequence BoomExplosion(BoomArea area);
    Sequence MissileCrossHit(Ref<Kw_Jewel> jewel, int column, int row, std::string color, bool isEffectHit,
                             bool isLeavesSpread);
    void HitOnePosition(Kw_Jewel* jewel, int column, int row, bool isLeavesSpread, int effectHitIndex);
    Sequence HitAllCell(KwMapData::WaveMap jewelMap, int startNumberMax, bool IsLeavesSpread, bool onlyJewel,
                        bool skipWindWell, int effHitIndex);
    Sequence HitAllCellByDistance(int CenterColumn, int CenterRow, bool IsLeavesSpread, bool onlyJewel,
                                  bool skipWindWell, int effHitIndex);

    // --- camera and screens (gm_camera.cpp), shakes (gm_shake.cpp) ---
    DisplaySize* displaySize();
    bool IsNeedToNextDisplay() const;
    void MoveToNextDisplay();
    void SlideOut() { shoudSlideOut = true; }
    void ShakeScreenByJoltix(float duration, int count, float x, float y);
    void PhoneVibrateInMatch(int kind);

    // --- swaps and boosters (gm_swipe.cpp) ---
    void OnSwipe(const Gesture& gesture);
    bool IsMoveValid(Kw_Jewel* target, Kw_Jewel* destination, bool swingRopes);
    const Match* CheckSwipeBack(bool swipeByGlove, int jewelId);
    void OnValidSwipe();
    void HitJewel(int column, int row);
    void processBooster(std::string_view booster);

    // --- refill and the settled board (gm_refill.cpp) ---
    bool updateSettled();   // every piece rests and nothing runs; also notes it in KwMapData
    bool UpdateAllJewel();  // deals the board again; false when that can't start now
    void DecayUpdate(Kw_Jewel* jewel);

  private:
    // What each event does: gm_events.cpp.
    static const EventTable<GameManager> events;
    struct Handlers;
    friend struct Handlers;

    std::unique_ptr<LevelBackgroundDisplay> levBackgroundDisplay_;
    std::unique_ptr<JumperLineDisplay> jumpLineDisplay_;
    Ref<DisplaySize> displaySize_;
    std::vector<Match> TempHintList_;
    float curShowHintIndex_ = 0;
    bool spawing_ = false;  // a deal runs
    bool initing_ = false;  // the level's start runs
    bool isInProcessMatchCo_ = false;
    std::array<bool, 5> colorsPicked_{};  // blue, green, red, yellow, pink: taken by a colour bomb
    float shakeWaitTime_ = 0;
    int swipStep_ = 0;
};

}  // namespace engine
