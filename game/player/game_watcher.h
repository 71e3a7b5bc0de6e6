// Counts what is used and bought in the running level.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"

namespace game::GameWatcher {

inline engine::OrderedMap<engine::GameEnum::GoodsType, int> usePropCountInLevel;

inline int failPackBuyCount = 0;  // packs, to go on with it

inline void reset() { usePropCountInLevel.clear(); }
inline void countUsed(engine::GameEnum::GoodsType good, int count) { usePropCountInLevel[good] += count; }

}  // namespace game::GameWatcher
