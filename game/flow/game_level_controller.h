// The game's half of the level controller: what this game adds to a level that the engine runs. It stands in
// the play scene and hears of everything on the event bus. Its operations are spread over files by topic,
// named at each group below.
#pragma once

#include "engine/core/event_system.h"
#include "engine/pieces/jewel.h"
#include "game/boosters/missile_targets.h"
#include "game/flow/dynamic_difficulty.h"

namespace game {

using namespace platform;

class GameLevelController : public Component {
    COMPONENT(GameLevelController, Component)
  public:
    static inline Ref<GameLevelController> current;
    static constexpr float cameraOffsetForBanner = -0.6f;

    // --- life and the start of the level (game_level_controller.cpp) ---
    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void onUpdate() override;  // pieces shine while nothing happens (idle_shine.cpp)
    void placeCamera() const;  // a banner came or went

    // --- the settled board (auto_process.cpp) ---
    static bool isLevelCompleted();
    static bool isSomethingRunning();  // something on its way may still change the board

    static void winAtOnce();  // all that it asks for is there

    // --- missiles and darts (attacks.cpp) ---
    MissileTargets missileTarget;

    // --- the end of the level (level_completion.cpp) ---
    static bool isGoldRewardLevel();  // its moves left over become coins

  private:
    static const engine::EventTable<GameLevelController> events;

    void startLevel();
    void createBackground();
    void touch(Vec2 point) const;
    static void createTutorial();
    // Windows over the level (level_windows.cpp).
    void openCrownRanking(const engine::Payload& ranking);
    static void offerMovesForVideo();
    static void showInterstitialVideo();

    void startElementTurns(bool spawning);
    Sequence runElementTurns();
    void waitForTutorial();
    Sequence checkMovesWhenLanded();

    Sequence flyMissile(Ref<Object> missile, bool leaves, std::shared_ptr<const engine::MissileInfo> info);
    Sequence launchMissiles(std::vector<Ref<Object>> missiles);
    Sequence throwDart(Ref<Object> dart, bool leaves);
    void landMissile(engine::Cell cell, bool leaves, const engine::MissileInfo* info);
    static Sequence sweepLine(engine::Cell cell, bool horizontal, bool leaves);
    static void dartHits(engine::Cell cell, bool leaves);
    static void hitAround(engine::Cell cell, bool leaves);

    Sequence onLevelCompleted();
    Sequence endMiniGame(bool won);
    Sequence showLevelCleared();
    void showQuickEnd() const;
    Sequence movesToPowerUps();
    Sequence timeToBombs();
    Sequence firePowerUps(float pause, int mostShots = 300);
    Sequence fireworks();
    Sequence lastCascade() const;
    engine::Jewel& makePowerUp(engine::Jewel& piece, engine::GameEnum::PowerUpType kind);
    void owePowerUp(engine::Jewel& piece, int coins);
    Sequence showShootingEffect(LifeRef<engine::Jewel> piece) const;
    Sequence flyGold(Vec3 from, int coins);
    Sequence flyCoin(Vec3 from, Vec3 to, Vec3 bend);
    void bookQuickEnd(int score);
    Sequence moveBackgroundOut();
    Sequence endLevel();

    // --- leaving it before (level_exits.cpp) ---
    static void openLostLifeWindow();
    static void playAgain();
    static void quitLevel();
    static void goToMap(std::string_view windowToOpen = {});
    static void quitTowerLevel(engine::GameEnum::LevelResult result);
    static void reportQuit();

    DynamicDifficulty difficulty_;
    SequenceHandle turn_, landing_;
    float idleTime_ = 0, firstShine_ = 0;  // seconds
    int shines_ = 0;
    Ref<Object> gameBackground_;
    int goldOwed_ = 0;                         // coins of bonus power-ups that haven't gone off
    std::vector<SequenceHandle> goldFlights_;  // of coins to the top bar
    bool interstitialsShowing_ = false;
};

}  // namespace game
