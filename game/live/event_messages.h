// What live events tell those that show them.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/message.h"

namespace game {

// Some may have opened or closed, or have other things to give.
inline const engine::Message<> eventsChanged;
// By the last level, so much.
inline const engine::Message<engine::GameEnum::Feature, int> eventGained;

}  // namespace game
