// Whether the board rests. There are two answers, for different uses:
//
// - isLanded() is what the controller noted last: all pieces have landed, or something moves again. It costs
//   nothing, so that pieces and counters ask it in every frame. isQuiet() adds that nothing is in the air.
// - isPlayersTurn() looks at everything that may still move the board, and at the mode. Whoever waits to do
//   something to the board waits for this.
#include "engine/core/hooks.h"
#include "engine/level/level_controller.h"

namespace engine {

using enum GameEnum::GameModes;

bool LevelController::isHeld() const {
    const BoardState& map = BoardState::instance();
    return map.holds.judgement > 0 || map.holds.falls > 0 || map.holds.wholeBoard || map.isAnythingInAir() ||
           map.holds.dyes || map.hasJumperLocks();
}

// Pieces of a match stand still until they clear. Neither belts nor screens may move beneath them.
bool LevelController::noteLanded() {
    setIsLanded(jewelPool->haveAllJewelsLanded() && !jewelPool->isDestroyingJewels());
    return isLanded();
}

bool LevelController::isSettled() const {
    return isLanded() && !isHeld() && !spawning_ && matchRuns_ == 0 && jewelPool->haveAllJewelsLanded() &&
           !jewelPool->isDestroyingJewels() && !canDrop();
}

bool LevelController::isPlayersTurn() const {
    const BoardHooks& game = BoardHooks::instance();
    return (gameMode() == Play || gameMode() == Hint) && !headerTargetIsShowing && isSettled() &&
           BoardState::instance().allowMove && !game.isLevelCompleted() && !game.isSomethingRunning();
}

}  // namespace engine
