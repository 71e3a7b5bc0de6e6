// Levels with a small game above the board: what the board collects goes there, not to the top bar.
#include "engine/core/engine_asset_manager.h"
#include "engine/level/game_manager.h"
#include "game/hud/header.h"
#include "game/hud/header_score.h"
#include "game/player/mini_games_config.h"
#include "platform/drawing/camera.h"
#include "platform/motion/tween.h"

namespace game {

using engine::EventSystem;

void Header::beginMiniGame() {
    MiniGamesConfig::AllCollectNum = MiniGamesConfig::NowCollectNum = 0;
    for (const HeaderTarget& slot : htArray_)
        if (const engine::LevelTargetInfo* target = slot.targetInfo()) {
            MiniGamesConfig::AllCollectNum += target->currentNum;
            slot.topGo()->setActive(false);
        }
    EventSystem::Instance().PushEvent("EVENT_MINIGAMESCOLLECT");
}

Sequence Header::collectForMiniGame(std::optional<Vec3> from) {
    const Ref<Object> flying =
        from && MiniGamesPos ? engine::EngineAssetManager::Instance().GetGameObject("endShootingEffect", true)
                             : nullptr;
    if (flying) {
        flying->setPosition(*from);
        flying->setActive(true);
        co_await moveTo(*flying, MiniGamesPos->position().xy(), 0.2f).ease(Ease::linear);
    }
    ++MiniGamesConfig::NowCollectNum;
    EventSystem::Instance().PushEvent("EVENT_MINIGAMESCOLLECT");
}

// The small game is over, and won.
Sequence Header::endMiniGame() {
    constexpr int bonus = 100000;
    constexpr float aside = 16, time = 0.5f;
    if (HeaderScore::current) HeaderScore::current->AddScoreEnd(bonus);
    TopView_->setActive(false);
    if (engine::GameManager::current) engine::GameManager::current->fadeMusic();
    if (Camera* camera = Camera::main())
        co_await moveTo(camera->object(), Vec2{aside, camera->object().position().y}, time);
    if (engine::GameManager::current)
        engine::GameManager::current->setGameMode(engine::GameEnum::GameModes::LevelCleared);
    EventSystem::Instance().PushEvent("EVENT_LEVEL_END_CAMERA_MOVEUP_START");
}

}  // namespace game
