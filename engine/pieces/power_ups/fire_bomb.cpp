// A bomb clears the cells around it, and two that met a larger circle.
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireBomb(Kw_Jewel& piece, JewelHit hit) {
    GameManager& controller = *GameManager::current;
    if (piece.powerUpType() == Kind::COMBIN_BOMB) {
        hide(piece.Gold);
        co_await controller.start(KwGameEffect::AddCombineBombExplosion(piece.cellPosition()));
    } else {
        if (hit.IsProcessMatchBomb) {
            hide(piece.Gold);
            co_await controller.start(KwGameEffect::AddBombExplosion(piece.cellPosition()));
        } else {
            co_await seconds(0.05);
            hide(piece.Gold);
            KwGameEffect::AddBombExplosion_baozha(piece.cellPosition());
        }
        piece.score();
    }
    GameManager::BoomArea area{&piece, piece.column, piece.row, piece.PowerUp()};
    area.isGameOnHit = hit.IsGameOnHit;
    area.isLeavesSpread = hit.IsLeavesSpread;
    co_await controller.start(controller.BoomExplosion(area));
    co_await seconds(0.2);
    piece.DestroyJewel(hit.dontDestory);
}

const PowerUpEffect bomb(Kind::BOMB, fireBomb);
const PowerUpEffect twoBombs(Kind::COMBIN_BOMB, fireBomb);

}  // namespace

}  // namespace engine
