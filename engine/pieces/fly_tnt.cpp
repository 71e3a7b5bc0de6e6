#include "engine/pieces/fly_tnt.h"

#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/level/cell_highlights.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/deal.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void fireFlyingTntLines(Vec3 endPosition, int column, int row, bool spreadsLeaves) {
    playSound("SilverExplodeSound");
    LevelController& controller = *LevelController::current;
    for (const bool horizontal : {true, false})
        for (const int side : {0, 1, -1}) {
            const Cell off = horizontal ? Cell{0, side} : Cell{side, 0};
            const Cell cell = Cell{column, row} + off;
            if (liveBoard().onBoard(cell.x, cell.y))
                controller.effects.explodeLine(endPosition + Vec3(float(off.x), float(off.y)), cell.x, cell.y,
                                               spreadsLeaves, horizontal);
        }
}

Sequence explodeFlyingTnt(int column, int row, bool spreadsLeaves, Vec3 pos, bool spawnBoom) {
    LevelController& controller = *LevelController::current;
    const Board& board = liveBoard();
    BusyCount noFalls(&Holds::falls);
    const std::vector<Cell> area = board.bombSquare(column, row, 5);
    CellHighlights::highlightCells(area);
    playSound("GoldExplodeSound");
    if (Object* blast = AssetPool::instance().take("FlyTNTExplosion", true)) {
        blast->setPosition(pos);
        blast->setActive(true);
    }
    if (!spreadsLeaves) spreadsLeaves = LevelGame::current().bombSpreadsLeavesAt(column, row);

    for (const Cell cell : area) {
        const LifeRef<Jewel> piece = livePieces()->restingJewelAt(cell.x, cell.y);
        const bool open = !board.blockAt(cell.x, cell.y) && !board.coverAt(cell.x, cell.y) &&
                          !board.curtainAt(cell.x, cell.y) && !board.isCovered(cell.x, cell.y);
        if (open && piece) {
            if (piece->powerUp() == Kind::bomb) co_await nextFrame();
            if (piece && !piece->claims.detonation) piece->onHit(effectHit(spreadsLeaves));
        } else {
            controller.hits.hitCell(effectHit(cell, Kind::bomb, spreadsLeaves));
            co_await nextFrame();
        }
    }
    if (spreadsLeaves) LevelGame::current().spreadLeaves(true, column, row, false);
    noFalls.release();
    tellLevelLater(&LevelMatches::resolveBest);
    if (!spawnBoom) co_return;
    co_await endOfFrame();
    if (Jewel* piece = controller.deal.spawnJewel(column, row)) piece->setPowerUp(Kind::bomb, false);
}

}  // namespace engine
