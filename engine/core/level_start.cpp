#include "engine/core/level_start.h"

#include <algorithm>

#include "engine/core/hooks.h"

namespace engine {

bool LevelStart::hasTutorial() const {
    const std::span<const int> levels = BoardHooks::instance().lessonLevels();
    return std::ranges::find(levels, number) != levels.end();
}

}  // namespace engine
