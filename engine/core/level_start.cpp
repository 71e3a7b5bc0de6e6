#include "engine/core/level_start.h"

#include "engine/core/hooks.h"

namespace engine {

bool LevelStart::hasTutorial() const { return BoardHooks::instance().hasLesson(*this); }

}  // namespace engine
