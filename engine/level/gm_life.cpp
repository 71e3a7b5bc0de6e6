/*
 * Opens and closes the play of one level and offers small services to the controller's other
 * parts. onCreate first clears the shared board state and statistics, then builds the piece pool,
 * registers for events and makes this controller the current one; onDestroy takes the registration
 * back. In between, setIsLanded keeps the resting flag in BoardState, while explodeLine and
 * hitJewel turn an effect on a cell into a running sequence or a hit on its piece.
 */
#include "engine/board/item_configs.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/player.h"
#include "engine/core/power_up_type.h"
#include "engine/core/run_state.h"
#include "engine/level/board_effects.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_progress.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_scene.h"
#include "engine/level/robots.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/power_up_planner.h"
#include "platform/base/log.h"

namespace engine {

DESCRIBE(LevelController) { c.operation("EndQuickly", &LevelController::endQuickly); }

LevelController::LevelController()
    : powerUpPlanner(std::make_unique<PowerUpPlanner>()),
      levelBackgroundDisplay_(std::make_unique<LevelBackgroundDisplay>()),
      jumpLineDisplay_(std::make_unique<JumperLineDisplay>()) {}

// Defaulted here because unique_ptr needs the complete types of the planner and the displays to
// delete them.
LevelController::~LevelController() = default;

void LevelController::onCreate() {
    BoardState::instance().reset();
    ItemStatistics::clearPowerUps();
    LevelProgress::clearSamples();

    const EngineConfig& settings = Engine::instance().engineConfig;
    bonusStepPause = settings.get("BounceWaitTime");

    Player& player = Player::instance();
    LevelSaver::instance().prepareLevelStart(RunState::currentLevel);

    jewelPool = std::make_unique<JewelPool>();
    jewelPool->init();
    player.currentScene = "PlayNew";
    ItemConfigs::instance().load();

    events.registerFor(*this);
    current = this;
    beginReports();
    // Listeners may look for the controller, so this goes out after it is registered, current and
    // has its pool.
    EventSystem::instance().sendNow("EVENT_UPDATE_LEVEL_FIRSTIN");
    using enum Player::Task;
    player.countTask(player.isTowerLevel() ? towerLevelBegun : levelBegun, 1);
}

void LevelController::onQuit() {
    logInfo("The level ends with the application");
    EventSystem::instance().sendNow("EVENT_GAMEMAN_ONAPPLICATIONQUIT");
}

void LevelController::onDestroy() { events.unregisterFor(*this); }

void LevelController::onGamePause(bool paused) {
    if (paused) showInScene(&PlayScene::guideHand, false);
}

void LevelController::setIsLanded(bool landed) {
    BoardState::instance().isLanded = landed;
    // The check is an optional hook, hence the test before the call. It runs whenever landed is
    // noted, even if the flag was already true.
    if (landed && CheckMapError::check) CheckMapError::check(RunState::currentLevel);
}

void LevelController::showInScene(Ref<Object> PlayScene::*object, bool shown) {
    PlayScene* scene = PlayScene::instance();
    // Without a scene, or with the field empty, nothing happens, so callers needn't check either.
    if (Object* found = scene ? (scene->*object).get() : nullptr) found->setActive(shown);
}

void LevelController::explodeLine(Vec3 endPosition, int column, int row, bool leavesSpread, bool horizontal) {
    LineBeam* beam = BoardEffects::addLineBeams(endPosition, horizontal, true);
    start(lineExplosion(nullptr, {column, row}, beam, horizontal, leavesSpread));
}

void LevelController::hitJewel(int column, int row) {
    Jewel* jewel = level->jewelAt(column, row, true);
    if (!jewel) return;
    JewelHit hit;
    hit.delay = 0.2f;
    // Leaves spread from a cell that has them, or from a bomb whose cell was marked for it in
    // BoardState.
    hit.spreadsLeaves = BoardHooks::instance().hasLeavesIn(*level, column, row) ||
                        (jewel->powerUpType() == GameEnum::PowerUpType::BOMB &&
                         BoardState::instance().bombSpreadsLeavesAt(column, row));
    hit.hitsCell = false;
    jewel->onHit(hit);
}

}  // namespace engine
