// Whether the board rests. There are two answers, for different uses:
//
// - IsLanded() is what the controller noted last: all pieces have landed, or something moves again. It costs
//   nothing, so that pieces and counters ask it in every frame. isQuiet() adds that nothing is in the air.
// - isPlayersTurn() looks at everything that may still move the board, and at the mode. Whoever waits to do
//   something to the board waits for this.
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"

namespace engine {

using enum GameEnum::GameModes;

bool GameManager::isHeld() const {
    const KwMapData& map = KwMapData::Instance();
    return map.eventCountSkipNoMoveCheck > 0 || map.eventCountSkipJewelUpdate > 0 || map.hitingAll ||
           map.isAnythingInAir() || map.isDyeShooting || map.IsJumperLockCellExist();
}

// Pieces of a match stand still until they clear. Neither belts nor screens may move beneath them.
bool GameManager::noteLanded() {
    setIsLanded(poolManager->AllJewelsLanded() && !poolManager->IsJewelDestroying());
    return IsLanded();
}

bool GameManager::isSettled() const {
    return IsLanded() && !isHeld() && !spawing_ && matchRuns_ == 0 && poolManager->AllJewelsLanded() &&
           !poolManager->IsJewelDestroying() && !CanDrop();
}

bool GameManager::isPlayersTurn() const {
    const KwMapDataDelegate& game = KwMapDataDelegate::Instance();
    return (GameMode() == Play || GameMode() == Hint) && !headerTargetIsShowing && isSettled() &&
           KwMapData::Instance().allowMove && !game.Level_IsLevelCompleted() && !game.IsSomeThingRunning();
}

}  // namespace engine
