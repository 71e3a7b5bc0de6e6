// A line clears its row or its column.
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireLine(Jewel& piece, JewelHit hit) {
    hide(piece.verticalLine);
    hide(piece.horizontalLine);
    const Jewel* from = hit.firesFromTarget ? hit.target.get() : nullptr;
    LineBeam* beam = BoardEffects::addLineBeams(from ? from->cellPosition() : piece.cellPosition(),
                                                piece.isHorizontal, true);
    if (hit.hitsCell) piece.reportHit(hit, false, true);
    LevelController& controller = *LevelController::current;
    co_await controller.start(
        controller.effects.lineExplosion(&piece, piece.currentCell(), beam, piece.isHorizontal, hit.spreadsLeaves));
    piece.destroyJewel(hit.dontDestroy);
}

const PowerUpEffect line(Kind::LINE, fireLine);

}  // namespace

}  // namespace engine
