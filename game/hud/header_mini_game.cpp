// Levels with a small game above the board: what the board collects goes there, not to the top bar.
#include "engine/core/asset_pool.h"
#include "engine/level/tell_level.h"
#include "game/hud/header.h"
#include "game/player/mini_game.h"
#include "platform/drawing/camera.h"
#include "platform/motion/tween.h"

namespace game {

void Header::beginMiniGame() {
    MiniGame::toCollect = MiniGame::collected = 0;
    for (const HeaderTarget& slot : targetSlots_)
        if (const engine::LevelTarget* target = slot.targetInfo()) {
            MiniGame::toCollect += target->current;
            slot.topCounter()->setActive(false);
        }
}

Sequence Header::flyToMiniGame(Vec3 from) {
    const Ref<Object> flying =
        miniGameTarget ? engine::AssetPool::instance().take("endShootingEffect", true) : nullptr;
    if (flying) {
        flying->setPosition(from);
        flying->setActive(true);
        co_await moveTo(*flying, miniGameTarget->position().xy(), 0.2f).ease(Ease::linear);
    }
    ++MiniGame::collected;
}

// The small game is over, and won.
Sequence Header::endMiniGame() {
    constexpr int bonus = 100000;
    constexpr float aside = 16, time = 0.5f;
    engine::tellLevel(&engine::LevelTally::addScore, bonus);
    topBar_->setActive(false);
    if (engine::LevelController::current) engine::LevelController::current->ending.fadeMusic();
    if (Camera* camera = Camera::main())
        co_await moveTo(camera->object(), Vec2{aside, camera->object().position().y}, time);
    if (engine::LevelController::current)
        engine::LevelController::current->setMode(engine::GameEnum::LevelMode::LevelCleared);
    engine::tellGameLater(&engine::LevelGame::moveBackgroundOut);
}

}  // namespace game
