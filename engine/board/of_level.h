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
        std::shared_ptr<void>& own = liveLevel().belonging(place);
        if (!own) own = std::make_shared<T>();
        return *static_cast<T*>(own.get());
    }
};

}  // namespace engine
