// A line clears its row or its column.
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

namespace {

Sequence fireLine(Jewel& piece, JewelHit hit) {
    piece.look.hidePowerUp();
    const Jewel* from = hit.firesFromTarget ? hit.target.get() : nullptr;
    LineBeam* beam = BoardEffects::addLineBeams(from ? from->cellPosition() : piece.cellPosition(),
                                                piece.isHorizontal, true);
    if (hit.hitsCell) piece.reportHit(hit, false, true);
    LevelController& controller = *LevelController::current;
    co_await controller.start(controller.effects.lineExplosion(&piece, piece.currentCell(), beam,
                                                               piece.isHorizontal, hit.spreadsLeaves));
    piece.destroyJewel(hit.keepsPiece);
}

const PowerUpKind line({.type = Kind::line,
                        .fire = fireLine,
                        .picture = "line",
                        .pictureAcross = "line2",
                        .clip = "EffectAction_LINE_appear",
                        .sound = "createSilverSound",
                        .sign = '|',
                        .scores = true,
                        .coins = 1,
                        .pause = 0.666f,
                        .worth = {.use = 690, .make = 280},
                        .taps = true});

}  // namespace

}  // namespace engine
