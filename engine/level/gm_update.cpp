// What the controller does each frame, and the ways in which a level ends.
#include "engine/core/configure.h"
#include "engine/core/hooks.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"
#include "platform/sound/audio_source.h"

namespace engine {

using enum GameEnum::GameModes;

void GameManager::onUpdate() {
    KwMapData& map = KwMapData::Instance();
    // One that never reported its arrival doesn't hold the board for ever.
    if (map.flyingEleCount != 0 && Clock::shared().now() > map.lastFlyEleTime + flyEleTravelTime)
        map.flyingEleCount = 0;
    if (shoudSlideOut) endLevelByMode();

    if (GameMode() != Paused && !initing_ && !spawing_) {
        if (GameRunning) DropJewels();
        if (GameMode() == Play) {
            if (HintHandShowBoo) return;
            updateHintDelay();
        }
    }
    comboCount_timer -= frameTime;
}

float GameManager::fullHintDelay() const {
    if (testMode) return testModeHintDelay;
    return VavaraZodadaData::Instance().GetOpendedLevel() == 1 ? 3 : 5;
}

void GameManager::updateHintDelay() {
    const bool idle = IsLanded();
    if (idle) hintDelay -= frameTime;
    if (idle && !reached(-hintDelay, 0)) return;
    hintDelay = fullHintDelay();
    if (idle) ShowHint();
}

void GameManager::fadeMusic() {
    if (levelMusic_) levelMusic_->fadeOut(0.3);
}

void GameManager::endLevelByMode() {
    shoudSlideOut = false;
    fadeMusic();
    showInScene(&PlayNewSceneObjs::quickEnd, false);
    const GameEnum::GameModes mode = GameMode();
    if (mode == LevelCleared) {
        start(Camera_LevelEnd_MoveOut());
    } else if (mode == TimeUp || mode == MissionFailed || mode == OutOfMoves) {
        LevelSaveDataHandler::Instance().DeleteSaveFile();
        if (PlayNewSceneObjs* scene = PlayNewSceneObjs::instance(); scene && scene->GameCamera) {
            Object& camera = scene->GameCamera->object();
            camera.setPosition(camera.position() + Vec3{20, 20});
        }
        EventSystem::Instance().PushEvent("EVENT_LEVEL_END_FAIL");
    }
}

bool GameManager::IsLevelCompleted() { return GameMode() == Play && winIfComplete(); }

bool GameManager::winIfComplete() {
    if (!KwMapDataDelegate::Instance().Level_IsLevelCompleted()) return false;
    // The save stays until the result is booked: whoever closes the game during the bonus can win again.
    setGameMode(LevelCleared);
    EventSystem::Instance().PushEvent("EVENT_GAMEMANAGER_GAMEMODE_LEVELCLEARD_START", 0);
    EventSystem::Instance().PushEvent("EVENT_PROCESS_LEVELCOMPLETE");
    return true;
}

void GameManager::OnOutOfMoves() {
    askingForMoves_.emplace();
    // Called when the player has bought more moves or given up, or has won by what was still in the air.
    const Callback answered = [self = Ref<GameManager>(this)] {
        if (!self || !self->askingForMoves_) return;
        self->askingForMoves_.reset();
        const bool ended = self->hasEnded() && self->GameMode() != OutOfMoves;
        if (ended || KwMapData::Instance().moveCount > 0 || self->winIfComplete()) return;
        self->setGameMode(OutOfMoves);
        EventSystem::Instance().PushEvent("EVENT_HEADER_SLIDEOUT");
        self->shoudSlideOut = true;
    };
    EventSystem::Instance().PushEvent("EVENT_OPEN_OUTOFMOVE_DLG", answered);
}

void GameManager::OnTimeUp() {
    if (!findObject("Timeover(Clone)"))
        if (Object* banner = clone(Template("UI/Play/Other/Timeover"), findObject("Canvas")))
            banner->setActive(true);
    playSound("TimeUpSound");
    start(waitForTimeOver());
}

Sequence GameManager::waitForTimeOver() {
    const PauseHold pause;
    co_await nextFrame();
    co_await until([] { return !findObject("Timeover(Clone)"); });
    // The last match was made in time, and may have met the last target since.
    if (hasEnded() || winIfComplete()) co_return;
    setGameMode(TimeUp);
    EventSystem::Instance().PushEvent("EVENT_HEADER_SLIDEOUT");
    shoudSlideOut = true;
}

void GameManager::OnMissionFailed(bool force) {
    if (GameMode() == MissionFailed && !force) return;
    setGameMode(MissionFailed);
    EventSystem::Instance().PushEvent("EVENT_HEADER_SLIDEOUT");
    shoudSlideOut = true;
}

void GameManager::QuickEndFun() {
    const int bonus = KwMapData::Instance().moveCount * 500 + Random::shared().range(10, 100) * 10;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_QUICKEND", bonus);
    IsQuickEnd = true;
    poolManager->HideStarFlyEffect();
}

void GameManager::GameQuit() {
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    if (player.WaitLoading()) return;
    SenData(GameEnum::JSON_MESSAGE_TYPE::Quit);
    const auto reason =
        player.dataAnalyze.inLoopLevel ? GameEnum::ConsumeType::loopLevel : GameEnum::ConsumeType::level;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_SEND_CONSUMEDATA_TO_WEB", reason,
                                                     GameEnum::propsType::pointLife, 1,
                                                     Configure::Instance().timerInfinite() > 0);
    player.dataAnalyze.inLevel = player.dataAnalyze.inLoopLevel = false;
    setGameMode(Quit);
    LevelSaveDataHandler::Instance().DeleteSaveFile();
    start(waitForQuit());
    logStep("quit");
}

Sequence GameManager::waitForQuit() {
    co_await nextFrame();
    while (poolManager->IsHaveShowFlyTarget()) co_await seconds(1.5);
    co_await nextFrame();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAME_QUIT_WAIT");
}

}  // namespace engine
