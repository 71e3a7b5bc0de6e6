// Counts the boosters used in the running level.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace game::GameWatcher {

inline engine::OrderedMap<engine::GameEnum::propsType, int> usePropCountInLevel;

inline void Reset() { usePropCountInLevel.clear(); }
inline void AddCount(engine::GameEnum::propsType good, int count) { usePropCountInLevel[good] += count; }

}  // namespace game::GameWatcher
