// Counts of the running level: what is still on its way, and the boosters used.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace game::GameWatcher {

// Power-ups that fly to a walker who collects them, and walkers on the last step to their ends. While there
// are any, the level isn't over.
inline int flyPowCount = 0, flyMoveEleEnd = 0;
inline engine::OrderedMap<engine::GameEnum::propsType, int> usePropCountInLevel;

inline void Reset() {
    flyPowCount = flyMoveEleEnd = 0;
    usePropCountInLevel.clear();
}
inline void AddCount(engine::GameEnum::propsType good, int count) { usePropCountInLevel[good] += count; }

}  // namespace game::GameWatcher
