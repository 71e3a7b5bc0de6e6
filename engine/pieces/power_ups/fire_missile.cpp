// Missiles fly to targets all over the board.
#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"

namespace engine {

namespace {

// The level controller launches them all; the piece stays until the last one is gone.
Sequence fireMissile(Jewel& piece, JewelHit hit) {
    // It counts as of no colour, but still shows its first one.
    tellLevel(&LevelEffects::launchMissiles, piece.originalColor(), piece.object().position(),
              piece.currentCell(), infoOr(hit, GameEnum::MissileType::normal, PieceColor::none), hit.shots);
    for (int i = 1; i < hit.shots; ++i) co_await seconds(LevelEffects::betweenShots);
    piece.look.hidePowerUp();
    co_await seconds(0.2);
    piece.destroyJewel(hit.keepsPiece);
}

const PowerUpKind missile({.type = Kind::missile,
                           .fire = fireMissile,
                           .picture = "rocket",
                           .inColors = true,
                           .clip = "EffectAction_MISSILE_appear",
                           .sound = "createMissileSound",
                           .sign = '^',
                           .scores = true,
                           .coins = 1,
                           .pause = 0.333f,
                           .rank = 0.5f,
                           .worth = {.use = 680, .make = 300},
                           .taps = true});

}  // namespace

}  // namespace engine
