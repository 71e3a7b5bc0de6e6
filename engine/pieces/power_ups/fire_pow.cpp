// A paw mark breaks like a plain piece, and counts for the dog.
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence firePow(Kw_Jewel& piece, JewelHit hit) {
    if (hit.IsGameOnHit) piece.reportHit(hit, true, hit.is_effect_hit);
    hide(piece.pow);
    piece.AddShatterEffect();
    piece.Collect();
    co_await seconds(0.2);
    piece.DestroyJewel(hit.dontDestory, false);
}

const PowerUpEffect pow(Kind::POW, firePow);

}  // namespace

}  // namespace engine
