// The game's part in the save of a running level: whether there is one at all, and what the game itself knows
// of the level. GameLevelController::snapshotTaken decides when it is written.
#pragma once

namespace game::GameLevelSaveData {

// At start-up, as soon as it is known which features are switched on. Loads the save of a level that was left
// in the middle.
void init();

}  // namespace game::GameLevelSaveData
