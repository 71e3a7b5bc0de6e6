// Which moves the board allows, and what a move of the player counts.
#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/hint.h"
#include "engine/level/parts/refill.h"
#include "engine/level/parts/swaps.h"
#include "engine/level/parts/tally.h"
#include "engine/pieces/jewel.h"

namespace engine {

namespace {

// Also a piece that a new deal has placed and not shown yet.
bool present(const Jewel* jewel) {
    return jewel && (jewel->object().activeInTree() || jewel->claims.deal) && !jewel->claims.clearing;
}

}  // namespace

// The rope on the edge between two neighbouring cells belongs to the lower or left one.
bool LevelSwaps::ropeInWay(Cell from, Cell to, bool swing) const {
    const Board& board = liveBoard();
    if (!board.hasRopes()) return false;
    const bool upright = from.x == to.x;  // the step, not the rope
    const bool backward = to.x < from.x || to.y < from.y;
    const Cell owner = backward ? to : from;
    Rope* rope = board.ropeAt(owner.x, owner.y, upright);
    if (rope && swing) backward ? rope->swingRight() : rope->swingLeft();
    return rope;
}

bool LevelSwaps::isMoveValid(Jewel* target, Jewel* destination, bool swingRopes) {
    return target && destination && target != destination && Board::isSwappable(*target) &&
           Board::isSwappable(*destination) &&
           !ropeInWay(target->currentCell(), destination->currentCell(), swingRopes);
}

bool LevelSwaps::isMoveValid(Jewel* jewel, int targetPosCol, int targetPosRow, bool swingRopes) {
    const Cell to{targetPosCol, targetPosRow};
    return present(jewel) && jewel->inView() && !jewel->isLocked() && !jewel->claims.held &&
           !jewel->claims.dye && jewel->currentCell() != to &&
           !ropeInWay(jewel->currentCell(), to, swingRopes);
}

void LevelSwaps::countMove() {
    controller.hint.hide();
    controller.tally.useMove();
    LevelGame::current().moved();
    playerMoved = true;
    controller.refill.colorRepeats.move();
}

}  // namespace engine
