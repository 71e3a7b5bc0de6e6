// What becomes of the player's goods while he may be looking at them. Whatever shows them listens; nothing
// else depends on it.
#pragma once

#include "engine/core/message.h"

namespace engine {

inline const Message<int> coinsChanged;  // so many there are now
inline const Message<> livesChanged;
inline const Message<> goldLivesChanged;  // of the tower
inline const Message<> boostersChanged;

}  // namespace engine
