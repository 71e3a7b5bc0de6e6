// Levels with a small game above the board: what the board collects goes there, not to the top bar.
#include "engine/core/asset_pool.h"
#include "game/hud/header.h"
#include "game/player/mini_game.h"
#include "platform/drawing/camera.h"
#include "platform/motion/tween.h"

namespace game {

void Header::beginMiniGame() {
    for (const HeaderTarget& slot : targetSlots_)
        if (const engine::LevelTarget* target = slot.targetInfo()) {
            MiniGame::state().toCollect += target->current;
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
    MiniGame::countArrived();
}

}  // namespace game
