// What the controller does each frame, and the ways in which a level ends.
#include "engine/core/goods_type.h"
#include "engine/core/hooks.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_scene.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"
#include "platform/sound/audio_source.h"

namespace engine {

using enum GameEnum::GameModes;

void LevelController::onUpdate() {
    BoardState& map = BoardState::instance();
    // One that never reported its arrival doesn't hold the board for ever.
    if (map.holds.missiles != 0 && Clock::shared().now() > map.holds.lastMissile + flyEleTravelTime)
        map.holds.missiles = 0;
    if (shouldSlideOut) endLevelByMode();

    if (gameMode() != Paused && !starting_ && !spawning_) {
        if (isRefilling) dropJewels();
        if (gameMode() == Play) {
            if (hintHandShows) return;
            updateHintDelay();
        }
    }
    comboCountTimer -= frameTime;
}

float LevelController::fullHintDelay() const {
    if (testMode) return testModeHintDelay;
    return Player::instance().getOpenedLevel() == 1 ? 3 : 5;
}

void LevelController::updateHintDelay() {
    const bool idle = isLanded();
    if (idle) hintDelay -= frameTime;
    if (idle && !reached(-hintDelay, 0)) return;
    hintDelay = fullHintDelay();
    if (idle) showHint();
}

void LevelController::fadeMusic() {
    if (levelMusic_) levelMusic_->fadeOut(0.3);
}

void LevelController::endLevelByMode() {
    shouldSlideOut = false;
    fadeMusic();
    showInScene(&PlayScene::quickEnd, false);
    const GameEnum::GameModes mode = gameMode();
    if (mode == LevelCleared) {
        start(moveCameraOut());
    } else if (mode == TimeUp || mode == MissionFailed || mode == OutOfMoves) {
        LevelSaver::instance().deleteSaveFile();
        if (PlayScene* scene = PlayScene::instance(); scene && scene->gameCamera) {
            Object& camera = scene->gameCamera->object();
            camera.setPosition(camera.position() + Vec3{20, 20});
        }
        tellGameLater(&LevelGame::lose);
    }
}

bool LevelController::isLevelCompleted() { return gameMode() == Play && winIfComplete(); }

bool LevelController::winIfComplete() {
    if (!BoardHooks::instance().isLevelCompleted()) return false;
    // The save stays until the result is booked: whoever closes the game during the bonus can win again.
    setGameMode(LevelCleared);
    EventSystem::instance().send("EVENT_GAMEMANAGER_GAMEMODE_LEVELCLEARD_START", 0);
    EventSystem::instance().send("EVENT_PROCESS_LEVELCOMPLETE");
    return true;
}

void LevelController::offerMoves() {
    askingForMoves_.emplace();
    // Called when the player has bought more moves or given up, or has won by what was still in the air.
    const Callback answered = [self = Ref<LevelController>(this)] {
        if (!self || !self->askingForMoves_) return;
        self->askingForMoves_.reset();
        const bool ended = self->hasEnded() && self->gameMode() != OutOfMoves;
        if (ended || BoardState::instance().run.movesLeft > 0 || self->winIfComplete()) return;
        self->setGameMode(OutOfMoves);
        tellGameLater(&LevelGame::moveBarsOut);
        self->shouldSlideOut = true;
    };
    EventSystem::instance().send("EVENT_OPEN_OUTOFMOVE_DLG", answered);
}

void LevelController::onTimeUp() {
    if (!findObject("Timeover(Clone)"))
        if (Object* banner = clone(Template("UI/Play/Other/Timeover"), findObject("Canvas")))
            banner->setActive(true);
    playSound("TimeUpSound");
    start(waitForTimeOver());
}

Sequence LevelController::waitForTimeOver() {
    const PauseHold pause;
    co_await nextFrame();
    co_await until([] { return !findObject("Timeover(Clone)"); });
    // The last match was made in time, and may have met the last target since.
    if (hasEnded() || winIfComplete()) co_return;
    setGameMode(TimeUp);
    tellGameLater(&LevelGame::moveBarsOut);
    shouldSlideOut = true;
}

void LevelController::failLevel(bool force) {
    if (gameMode() == MissionFailed && !force) return;
    setGameMode(MissionFailed);
    tellGameLater(&LevelGame::moveBarsOut);
    shouldSlideOut = true;
}

void LevelController::endQuickly() {
    const int bonus = BoardState::instance().run.movesLeft * 500 + Random::shared().range(10, 100) * 10;
    LevelGame::current().endQuickly(bonus);
    skipsBonus = true;
    jewelPool->hideFlyingStars();
}

void LevelController::quitLevel() {
    Player& player = Player::instance();
    if (player.isLoading()) return;
    sendReport(GameEnum::ReportEvent::Quit);
    LevelGame::current().reportSpentLife();
    player.dataAnalyze.inLevel = player.dataAnalyze.inLoopLevel = false;
    setGameMode(Quit);
    LevelSaver::instance().deleteSaveFile();
    start(waitForQuit());
    logStep("quit");
}

Sequence LevelController::waitForQuit() {
    co_await nextFrame();
    while (jewelPool->hasFlyingPictures()) co_await seconds(1.5);
    co_await nextFrame();
    LevelGame::current().goToMap();
}

}  // namespace engine
