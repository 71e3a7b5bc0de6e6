// What the running program is busy with, for everybody to read. Hardly anything of it is stored.
#pragma once

#include "engine/core/piece_color.h"
#include "engine/core/stored_value.h"

namespace engine::RunState {

inline bool isWaiting = false;  // a window waits for an answer from outside and covers the others
// 1: the player has chosen a name or picture.
inline Stored<int> hasProfile{"KEY_IS_MODIFY_PLAYER_INFO"};
// What the event of collecting pieces asks for today.
inline PieceColor collectMissionColor{};

// Failures in a row on the level that is played, or was chosen last.
int failuresInARow();

}  // namespace engine::RunState
