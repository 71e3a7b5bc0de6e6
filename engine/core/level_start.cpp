#include "engine/core/level_start.h"

#include <algorithm>

#include "engine/core/hooks.h"

namespace engine {

bool LevelStart::hasTutorial() const {
    return std::ranges::contains(BoardHooks::instance().lessonLevels(), number);
}

}  // namespace engine
