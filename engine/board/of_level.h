// For what the level being played has one of, beside what LiveLevel names: it is made when that level
// first asks for it and gone with the level, so that nobody resets it.
//
//   class Elements : public OfLevel<Elements> { ... };
//   Elements::live().add(type, element);
#pragma once

#include "engine/board/live_level.h"

namespace engine {

namespace OfLevels {
inline size_t kinds = 0;
}

template <class T>
class OfLevel {
  public:
    static T& live() {
        static const size_t place = OfLevels::kinds++;
        std::vector<std::shared_ptr<void>>& all = liveLevel().belongings;
        if (place >= all.size()) all.resize(place + 1);
        if (!all[place]) all[place] = std::make_shared<T>();
        return *static_cast<T*>(all[place].get());
    }
};

}  // namespace engine
