#include "engine/pieces/power_ups/whole_board.h"

#include "engine/board/ask_board.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/level/camera_shake.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hits.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void shakeScreen(bool growing, float longer) {
    const Shake gentle{1.2f + longer, {0.04f, 0.04f}, 30}, strong{1, {0.5f, 0.5f}, 15};
    if (growing)
        CameraShake::trembleTwice(gentle, strong);
    else
        CameraShake::trembleTwice(strong, gentle);
}

Object* showPairPreview(Jewel& first, Jewel& partner, std::string_view key, std::string_view clip,
                        std::string_view uprightClip) {
    Object* effect = AssetPool::instance().take(key, true);
    if (effect) {
        hide(first.look.wheel);
        hide(partner.look.wheel);
        effect->setPosition(first.object().position());
        effect->setActive(true);
        const std::string_view played = first.column == partner.column ? uprightClip : clip;
        if (auto* player = effect->get<ClipPlayer>(); player && !played.empty()) player->play(played);
    }
    return effect;
}

void holdOthers() {
    const Board& board = liveBoard();
    for (int c = 0; c < board.columns; ++c)
        for (int r = board.bottom; r <= board.top; ++r) {
            Jewel* piece = askPieces(&JewelPool::restingJewelInViewAt, c, r);
            if (!piece || piece->powerUp() == Kind::colorBomb || piece->powerUp() == Kind::dye) continue;
            piece->fall.landed = false;
            if (!piece->isLocked()) piece->look.playClip("JewelShake_A");
        }
}

Sequence hitWholeBoard(Jewel& first, LifeRef<Jewel> target, bool spreadsLeaves) {
    playSound("boardExplosionSound");
    const int effect = ++liveLevel().effectIndex;
    const Cell center = target->currentCell();
    target->setPowerUpKind(Kind::none);
    target->onHit(effectHit(spreadsLeaves));
    CellHit own;
    own.column = first.column;
    own.row = first.row;
    own.powerUp = first.powerUp();
    tellLevel(&LevelHits::hitCell, own);
    LevelController& controller = *LevelController::current;
    controller.start(controller.effects.hitInRings(center, spreadsLeaves, effect));
    co_await nextFrame();
}

}  // namespace engine
