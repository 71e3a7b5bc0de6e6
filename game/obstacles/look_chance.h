// The chances of what only moves: how something idles, where a shard flies. They have a generator of their
// own, or every new movement would change how the levels play that were tried out with a seed.
#pragma once

#include "platform/base/random.h"
#include "platform/scene/object.h"

namespace game {

inline platform::Random& lookChance() {
    static platform::Random own(1);
    return own;
}

// One of two ornaments, on half of the elements that have them.
inline void showOrnament(const platform::Ref<platform::Object>& one,
                         const platform::Ref<platform::Object>& other) {
    const int drawn = lookChance().range(0, 100);
    if (one) one->setActive(drawn <= 25);
    if (other) other->setActive(drawn > 25 && drawn <= 50);
}

}  // namespace game
