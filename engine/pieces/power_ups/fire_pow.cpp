// A paw mark breaks like a plain piece, and counts for the dog.
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence firePow(Jewel& piece, JewelHit hit) {
    if (hit.hitsCell) piece.reportHit(hit, true, hit.byEffect);
    hide(piece.pow);
    piece.addShatterEffect();
    piece.collect();
    co_await seconds(0.2);
    piece.destroyJewel(hit.dontDestroy, false);
}

const PowerUpEffect pow(Kind::POW, firePow);

}  // namespace

}  // namespace engine
