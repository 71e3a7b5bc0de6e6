// What the running program is busy with, for everybody to read. Hardly anything of it is stored.
#pragma once

#include "engine/core/piece_color.h"
#include "engine/core/stored_value.h"

namespace engine::RunState {

inline int currentLevel = 1;        // being played, or last chosen on the map
inline bool isShowWaiting = false;  // a window waits for an answer from outside and covers the others
// 1: the player has chosen a name or picture.
inline Stored<int> isModifyPlayerInfo{"KEY_IS_MODIFY_PLAYER_INFO"};
// What the event of collecting pieces asks for today.
inline PieceColor collectJewelActivityColor{};

// Failures in a row on that level.
int failuresInARow();

}  // namespace engine::RunState
