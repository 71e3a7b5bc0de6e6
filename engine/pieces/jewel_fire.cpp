// How a cleared piece leaves the board: plain ones break, power-ups go off as their kind's source in
// power_ups/ says. Each is a sequence that runs on the piece; the sweeps and blasts that it waits for run on
// the level controller.
#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/board/falling_kind.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/tally.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

Sequence Jewel::takeEffect(JewelHit hit) {
    co_await seconds(hit.delay);
    look.playRestClip();
    look.showPicture(false);

    const PowerUpKind::Firing fire = PowerUpKind::of(powerUp()).fire;
    co_await start(fire ? fire(*this, hit) : clearPlain(hit));
}

void Jewel::reportHit(const JewelHit& hit, bool neighbors, bool byEffect) {
    CellHit report;
    report.jewel = this;
    report.column = column;
    report.row = row;
    report.neighbors = neighbors;
    report.powerUp = life_.powerUp;
    report.byEffect = byEffect;
    report.skippedNeighbors = hit.skippedNeighbors;
    tellLevel(&LevelHits::hitCell, report);
}

void Jewel::score() {
    if (PowerUpKind::of(powerUp()).scores) tellLevel(&LevelTally::scoreHit, cellPosition(), color);
}

Sequence Jewel::clearPlain(JewelHit hit) {
    if (hit.hitsCell) reportHit(hit, true, hit.byEffect);
    if (hit.showsCrush && !isColorBomb() && !claims.gathering)
        addShatterEffect(PieceColor::none, hit.byEffect);
    const FallingKind* kind = fallingKind();
    if (kind && !kind->breakSound.empty()) playSound(kind->breakSound);
    onCleared();
    co_await seconds(destroyDelay());
    collect();
    co_await seconds(0.1);
    const Cell cell = currentCell();
    // What comes out of it lies there before the board is judged, or a belt would push another piece into it.
    const BusyCount opening = kind ? BusyCount(&Holds::falls) : BusyCount();
    destroyJewel();
    if (kind) onBroken(cell.x, cell.y);
}

// Of a lily pad, tank, box or falling obstacle.
Sequence Jewel::takeLastHit(JewelHit hit) {
    if (hitPoints_ < 1) co_return;
    setHitPoints(0, false);
    onHitPointsLost(0, {});
    if (const float wait = waitAfterLanding(); wait > 0) {
        co_await seconds(wait);
        co_await until([this] { return fall.landed; });
    }
    JewelHit last;
    last.target = hit.target;
    last.delay = hit.delay;
    last.hitsCell = false;
    last.partnerColor = hit.partnerColor;
    startClearing(last);
}

bool Jewel::canLeave() const {
    return leavesBelow() && inView() && askBoard(&Board::isFruitExit, column, row) && !isLocked() &&
           !askBoard(&Board::hasTeleporterEntrance, column, row);
}

void Jewel::leave() {
    LevelGame::current().collectFruit(object());
    claims.clearing = true;
    JewelHit hit;
    hit.target = this;
    hit.delay = moveSettings().togetherWaitTime + 0.1f;
    hit.hitsCell = false;
    start(takeEffect(hit));
}

}  // namespace engine
