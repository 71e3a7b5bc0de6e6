// Keeps the board from being judged settled while something is on its way that was collected or will change
// it. When the last of these holds is given back, the controller looks for new matches. Held by the sequence
// that moves the thing, so that it is given back however that ends; one of an earlier level does nothing.
#pragma once

#include "engine/board/live_level.h"
#include "engine/level/tell_level.h"
#include "platform/base/log.h"

namespace engine {

class SettleHold {
  public:
    SettleHold() { tellLevel(&LevelController::holdJudgement, 1); }
    SettleHold(SettleHold&& other) noexcept
        : level_(other.level_), held_(std::exchange(other.held_, false)) {}
    SettleHold& operator=(SettleHold&&) = delete;
    ~SettleHold() {
        try {
            release();
        } catch (const std::exception& e) {
            logError("After a flight: ", e.what());
        }
    }

    void release() {
        if (std::exchange(held_, false) && level_ && level_->holds.judgement > 0)
            tellLevel(&LevelController::holdJudgement, -1);
    }

  private:
    LevelRef level_;
    bool held_ = true;
};

}  // namespace engine
