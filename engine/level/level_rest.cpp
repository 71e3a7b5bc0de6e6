// Whether the board rests. There are two answers, for different uses:
//
// - isLanded() is what the controller noted last: all pieces have landed, or something moves again. It costs
//   nothing, so that pieces and counters ask it in every frame. isQuiet() adds that nothing is in the air.
// - isPlayersTurn() looks at everything that may still move the board, and at the mode. Whoever waits to do
//   something to the board waits for this.
#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/level_saver.h"
#include "engine/level/parts/deal.h"
#include "engine/level/parts/ending.h"
#include "engine/level/parts/entrance.h"
#include "engine/level/parts/hint.h"
#include "engine/level/parts/matches.h"
#include "engine/level/parts/refill.h"
#include "engine/level/parts/screens.h"
#include "engine/level/robots.h"

namespace engine {

using enum GameEnum::LevelMode;

bool LevelController::isHeld() const {
    const LiveLevel& live = liveLevel();
    return live.holds.judgement > 0 || live.holds.falls > 0 || live.holds.wholeBoard ||
           live.isAnythingInAir() || live.holds.dyes || live.board.hasJumperHolds();
}

// Pieces of a match stand still until they clear. Neither belts nor screens may move beneath them.
bool LevelController::noteLanded() {
    setIsLanded(live->pieces->haveAllJewelsLanded() && !live->pieces->isDestroyingJewels());
    return isLanded();
}

bool LevelController::isSettled() const {
    return isLanded() && !isHeld() && !deal.running() && !matches.running() &&
           live->pieces->haveAllJewelsLanded() && !live->pieces->isDestroyingJewels() && !refill.canDrop();
}

bool LevelController::isPlayersTurn() const {
    const LevelGame& game = LevelGame::current();
    return (mode() == Play || mode() == Hint) && !entrance.goalsShow && isSettled() &&
           !liveLevel().holds.board && !game.isCompleted() && !game.isBusy();
}

void LevelController::setIsLanded(bool landed) {
    liveLevel().isLanded = landed;
    if (landed) refill.planner.forgetPlan();
    if (landed && BoardCheck::check) BoardCheck::check(liveLevel().start.number);
}

void LevelController::endTurn() {
    // What still moves on the board of a level that has ended starts nothing, and writes no save of it.
    if (ending.hasEnded() || isHeld() || !noteLanded() || !isSettled()) return;

    const LevelGame& game = LevelGame::current();
    const bool quiet = !game.isBusy();
    // Not before the level has been paid for.
    if (quiet && !entrance.running()) LevelSaver::instance().takeLevelSnapshot(*this);
    const bool hasMove = liveBoard().firstMove()->length > 0;
    if (mode() == Play && liveLevel().maxMoves > 0 && liveLevel().run.movesLeft < 1 && quiet &&
        !game.isCompleted())
        return ending.offerMoves();
    // A paused level is looked at again when it goes on, and so is the next screen.
    if (hasMove) deal.inVain = 0;
    if (hasMove || mode() == Paused || screens.moving() || !hint.findTaps().empty()) return;
    // Where hardly a piece is left, as under fire, the idle hint tries it again. Meanwhile the player can use
    // a booster, or leave.
    constexpr int mostInVain = 3;
    if (deal.inVain++ == mostInVain) {
        deal.inVain = 0;
        return;
    }
    ++live->run.reshuffles;
    setIsLanded(false);
    setMode(Spawn);
    playSound("ItemResetSound");
    start(deal.dealAgain(false));
}

void LevelController::holdJudgement(int by) {
    int& count = liveLevel().holds.judgement;
    count += by;
    if (count == 0) matches.resolveArrived();
}

void LevelController::goOn() {
    if ((mode() == Play || mode() == Hint) && !winIfComplete()) matches.resolveBest();
}

}  // namespace engine
