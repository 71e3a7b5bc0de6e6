// The chances of what only moves: how something idles, where a shard flies. They have a generator of their
// own, or every new movement would change how the levels play that were tried out with a seed.
#pragma once

#include "platform/base/random.h"

namespace game {

inline platform::Random& lookChance() {
    static platform::Random own(1);
    return own;
}

}  // namespace game
