// A bomb clears the cells around it, and two that met a larger circle.
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireBomb(Jewel& piece, JewelHit hit) {
    LevelController& controller = *LevelController::current;
    if (piece.powerUpType() == Kind::COMBIN_BOMB) {
        hide(piece.bomb);
        co_await controller.start(BoardEffects::addCombineBombExplosion(piece.cellPosition()));
    } else {
        if (hit.firedDirectly) {
            hide(piece.bomb);
            co_await controller.start(BoardEffects::addBombExplosion(piece.cellPosition()));
        } else {
            co_await seconds(0.05);
            hide(piece.bomb);
            BoardEffects::addBlastPicture(piece.cellPosition());
        }
        piece.score();
    }
    LevelEffects::BombArea area{&piece, piece.column, piece.row, piece.powerUp()};
    area.hitsCell = hit.hitsCell;
    area.spreadsLeaves = hit.spreadsLeaves;
    co_await controller.start(controller.effects.bombExplosion(area));
    co_await seconds(0.2);
    piece.destroyJewel(hit.dontDestroy);
}

const PowerUpEffect bomb(Kind::BOMB, fireBomb);
const PowerUpEffect twoBombs(Kind::COMBIN_BOMB, fireBomb);

}  // namespace

}  // namespace engine
