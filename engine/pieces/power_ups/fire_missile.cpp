// Missiles fly to targets all over the board.
#include "engine/level/level_controller.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

// The level controller launches them all; the piece stays until the last one is gone.
Sequence fireMissile(Jewel& piece, JewelHit hit) {
    // It counts as of no colour, but still shows its first one.
    tellLevel(&LevelEffects::launchMissiles, piece.originalColor(), piece.object().position(),
              piece.currentCell(), infoOr(hit, GameEnum::MissileType::normal, ""), piece.missileCount);
    const int count = piece.missileCount + (BoardState::instance().isDoubleMissile() ? 1 : 0);
    for (int i = 1; i < count; ++i) co_await seconds(LevelEffects::betweenShots);
    hide(piece.missile);
    co_await seconds(0.2);
    piece.destroyJewel(hit.dontDestroy);
}

const PowerUpEffect missile(Kind::MISSILE, fireMissile);

}  // namespace

}  // namespace engine
