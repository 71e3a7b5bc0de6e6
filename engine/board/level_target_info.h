// How far one target of the level is. LeavesSpread and Gold count up from 0, the others down to 0.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"

namespace engine {

class LevelTargetInfo {
  public:
    LevelTargetInfo() = default;
    LevelTargetInfo(GameEnum::TargetType t, int v)
        : targetType(t),
          isAdd(t == GameEnum::TargetType::LeavesSpread || t == GameEnum::TargetType::Gold),
          targetNum(isAdd ? v : 0),
          currentNum(isAdd ? 0 : v) {}

    GameEnum::TargetType targetType{};
    bool isAdd = false;  // counts up
    int targetNum = 0;   // met at this number
    int currentNum = 0;
    bool completed = false;  // shown as done

    // Announces a target that is met, also one that was met before.
    void UpdateCurrentNum(int num) {
        currentNum = isAdd ? std::min(currentNum + num, targetNum) : std::max(currentNum - num, 0);
        if (!IsComplete()) return;
        EventSystem::Instance().PushEvent("EVENT_TARGET_NUM_ENOUGH", targetType);
        if (targetType == GameEnum::TargetType::MoleDiamond)
            EventSystem::Instance().PushEvent("EVENT_MOLEDIAMOND_ENOUGH");
    }
    bool IsComplete() const { return currentNum == targetNum; }
    int GetLastNum() const { return std::abs(currentNum - targetNum); }
};

}  // namespace engine
