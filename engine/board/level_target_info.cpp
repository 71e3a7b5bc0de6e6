#include "engine/board/level_target_info.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/target_type.h"

namespace engine {

LevelTargetInfo::LevelTargetInfo(GameEnum::TargetType t, int v)
    : targetType(t),
      isAdd(t == GameEnum::TargetType::LeavesSpread || t == GameEnum::TargetType::Gold),
      targetNum(isAdd ? v : 0),
      currentNum(isAdd ? 0 : v) {}

void LevelTargetInfo::advance(int num) {
    currentNum = isAdd ? std::min(currentNum + num, targetNum) : std::max(currentNum - num, 0);
    if (!isComplete()) return;
    EventSystem::instance().send("EVENT_TARGET_NUM_ENOUGH", targetType);
    if (targetType == GameEnum::TargetType::MoleDiamond)
        EventSystem::instance().send("EVENT_MOLEDIAMOND_ENOUGH");
}

}  // namespace engine
