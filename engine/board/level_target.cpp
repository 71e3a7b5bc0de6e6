#include <algorithm>

#include "engine/board/level_target.h"
#include "engine/core/event_system.h"
#include "engine/core/target_type.h"

namespace engine {

LevelTarget::LevelTarget(GameEnum::TargetType t, int v)
    : targetType(t),
      countsUp(t == GameEnum::TargetType::LeavesSpread || t == GameEnum::TargetType::Gold),
      goal(countsUp ? v : 0),
      current(countsUp ? 0 : v) {}

void LevelTarget::advance(int num) {
    current = countsUp ? std::min(current + num, goal) : std::max(current - num, 0);
    if (!isComplete()) return;
    EventSystem::instance().send("EVENT_TARGET_NUM_ENOUGH", targetType);
    if (targetType == GameEnum::TargetType::MoleDiamond)
        EventSystem::instance().send("EVENT_MOLEDIAMOND_ENOUGH");
}

}  // namespace engine
