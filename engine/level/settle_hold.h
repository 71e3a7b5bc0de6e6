// Keeps the board from being judged settled while something is on its way that was collected or will change
// it. When the last of these holds is given back, the controller looks for new matches. Held by the sequence
// that moves the thing, so that it is given back however that ends; one of an earlier level does nothing.
#pragma once

#include "engine/board/live_level.h"

namespace engine {

class SettleHold {
  public:
    SettleHold();
    SettleHold(SettleHold&& other) noexcept
        : level_(other.level_), held_(std::exchange(other.held_, false)) {}
    SettleHold& operator=(SettleHold&&) = delete;
    ~SettleHold();

    void release();

  private:
    LevelRef level_;
    bool held_ = true;
};

}  // namespace engine
