// A line clears its row or its column.
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireLine(Kw_Jewel& piece, JewelHit hit) {
    hide(piece.VerticalSilver);
    hide(piece.HorizontalSilver);
    const Kw_Jewel* from = hit.usePos ? hit.target.get() : nullptr;
    LineEffectControl* beam = KwGameEffect::AddSilverBeams(from ? from->cellPosition() : piece.cellPosition(),
                                                           piece.Horizontal, true);
    if (hit.IsGameOnHit) piece.reportHit(hit, false, true);
    GameManager& controller = *GameManager::current;
    co_await controller.start(
        controller.LineExplosion(&piece, piece.GetCurPos(), beam, piece.Horizontal, hit.IsLeavesSpread));
    piece.DestroyJewel(hit.dontDestory);
}

const PowerUpEffect line(Kind::LINE, fireLine);

}  // namespace

}  // namespace engine
