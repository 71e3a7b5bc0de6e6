// What the running program is busy with, for everybody to read. None of it is stored.
#pragma once

#include "engine/core/game_enum.h"

namespace engine::KwGameData {

inline int CurrentLevel = 1;             // being played, or last chosen on the map
inline bool isShowWaiting = false;       // a window waits for an answer from outside and covers the others
inline bool isModifyPlayerInfo = false;  // the player has chosen a name or picture
inline GameEnum::jewelColor
    collectJewelActivityColor{};  // what the event of collecting pieces asks for today

// Failures in a row on that level.
int GetLevelFaildCount();

}  // namespace engine::KwGameData
