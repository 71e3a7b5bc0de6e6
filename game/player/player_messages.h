// What becomes of the player's goods while he may be looking at them. Whatever shows them listens; nothing
// else depends on it.
#pragma once

#include "engine/core/message.h"

namespace game {

inline const engine::Message<int> coinsChanged;  // so many there are now
inline const engine::Message<> livesChanged;
inline const engine::Message<> goldLivesChanged;  // of the tower
inline const engine::Message<> boostersChanged;

}  // namespace game
