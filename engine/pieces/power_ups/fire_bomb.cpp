// A bomb clears the cells around it, and two that met a larger circle.
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

namespace {

Sequence fireBomb(Jewel& piece, JewelHit hit) {
    LevelController& controller = *LevelController::current;
    if (piece.powerUp() == Kind::combinedBomb) {
        piece.look.hidePowerUp();
        co_await controller.start(BoardEffects::addCombineBombExplosion(piece.cellPosition()));
    } else {
        if (hit.firedDirectly) {
            piece.look.hidePowerUp();
            co_await controller.start(BoardEffects::addBombExplosion(piece.cellPosition()));
        } else {
            co_await seconds(0.05);
            piece.look.hidePowerUp();
            BoardEffects::addBlastPicture(piece.cellPosition());
        }
        piece.score();
    }
    LevelEffects::BombArea area{&piece, piece.column, piece.row, piece.powerUp()};
    area.hitsCell = hit.hitsCell;
    area.spreadsLeaves = hit.spreadsLeaves;
    co_await controller.start(controller.effects.bombExplosion(area));
    co_await seconds(0.2);
    piece.destroyJewel(hit.keepsPiece);
}

const PowerUpKind bomb({.type = Kind::bomb,
                        .fire = fireBomb,
                        .picture = "boom",
                        .ornament = "Fire",
                        .clip = "EffectAction_BOMB_appear",
                        .sound = "createBombSound",
                        .sign = '*',
                        .scores = true,
                        .scoresLater = true,
                        .coins = 2,
                        .rank = 2,
                        .worth = {.use = 700, .make = 290},
                        .taps = true});
const PowerUpKind twoBombs({.type = Kind::combinedBomb, .fire = fireBomb, .canBeMade = false});

}  // namespace

}  // namespace engine
