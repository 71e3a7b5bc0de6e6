// The game's half of the level controller: what this game adds to a level that the engine runs. It stands in
// the play scene and hears of everything on the event bus. Its operations are spread over files by topic,
// named at each group below.
#pragma once

#include "engine/core/event_system.h"
#include "engine/pieces/kw_jewel.h"
#include "game/boosters/missile_target_upup.h"
#include "game/flow/dynamic_difficulty.h"

namespace game {

using namespace platform;

class GameManagerSplit : public Component {
    COMPONENT(GameManagerSplit, Component)
  public:
    static inline Ref<GameManagerSplit> current;
    static constexpr float CAMERA_Y_OFFSET_BANNER = -0.6f;

    // --- life and the start of the level (game_manager_split.cpp) ---
    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void onUpdate() override;             // pieces shine while nothing happens (idle_shine.cpp)
    void UpdateCameraShowBanner() const;  // a banner came or went

    // --- the settled board (auto_process.cpp) ---
    static bool IsLevelCompleted();
    static bool IsSomeThingRunning();  // something on its way may still change the board

    static void PassLevel();  // all that it asks for is there

    // --- missiles and darts (attacks.cpp) ---
    MissileTargetUPUP missileTarget;

    // --- the end of the level (level_completion.cpp) ---
    static bool isGoldRewardLevel();  // its moves left over become coins

  private:
    static const engine::EventTable<GameManagerSplit> events;

    void startLevel();
    void createBackground();
    void touch(Vec2 point) const;
    static void createTutorial();
    // Windows over the level (level_windows.cpp).
    void OpenCrownRankingDlg(const engine::Payload& ranking);
    static void OpenWatchAdBuyFiveMovesDlg();
    static void ShowInterstitialVideo();

    void StartAutoProcessCo(bool spawning);
    Sequence ProcessAuto();
    void waitForTutorial();
    Sequence WaitForGamemanagerLanded();

    Sequence MissileAttack(Ref<Object> missile, bool leaves, std::shared_ptr<const engine::Missileinfo> info);
    Sequence MissileLauncherAttack(std::vector<Ref<Object>> missiles);
    Sequence DartsAttack(Ref<Object> dart, bool leaves);
    void MissileHitPos(engine::KwVector2Int cell, bool leaves, const engine::Missileinfo* info);
    static Sequence sweepLine(engine::KwVector2Int cell, bool horizontal, bool leaves);
    static void dartHits(engine::KwVector2Int cell, bool leaves);
    static void StrongHit(engine::KwVector2Int cell, bool leaves);

    Sequence OnLevelCompleted();
    Sequence endMiniGame(bool won);
    Sequence showLevelCleared();
    void showQuickEnd(bool shown) const;
    Sequence movesToPowerUps();
    Sequence timeToBombs();
    Sequence firePowerUps(float pause, int mostShots = 300);
    Sequence fireworks();
    Sequence lastCascade() const;
    engine::Kw_Jewel& makePowerUp(engine::Kw_Jewel& piece, engine::GameEnum::powerUpType kind);
    void owePowerUp(engine::Kw_Jewel& piece, int coins);
    Sequence ShowShootingEffect(LifeRef<engine::Kw_Jewel> piece) const;
    Sequence flyGold(Vec3 from, int coins);
    Sequence flyCoin(Vec3 from, Vec3 to, Vec3 bend);
    void QuickEndProcess(int score);
    Sequence BackGroundMoveOut();
    Sequence LevelEndEventProcess();

    // --- leaving it before (level_exits.cpp) ---
    static void OpenLostLifeWin();
    static void PlayAgain();
    static void GameQuit();
    static void ChangeToLevelMap(std::string_view OpenWin = {});
    static void QuitTowerLevel(engine::GameEnum::levelResult result);
    static void ProcessOnApplicationQuit();

    DynamicDifficulty difficulty_;
    SequenceHandle turn_, landing_;
    float idleTime_ = 0, firstShine_ = 0;  // seconds
    int shines_ = 0;
    Ref<Object> GameBackground_;
    int goldOwed_ = 0;                         // coins of bonus power-ups that haven't gone off
    std::vector<SequenceHandle> goldFlights_;  // of coins to the top bar
    bool interstitials_showing_ = false;
};

}  // namespace game
