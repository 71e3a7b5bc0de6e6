// Holds the level up, so that the mode reads "Paused": for a window, a video, a lesson, goods on their way.
// Whoever pauses keeps one of these for as long as that lasts, as a local of its sequence or in a
// std::optional of its component. When the last one is given back the level goes on by itself, and the
// controller looks whether it is won, lost or has a match. One of an earlier level does nothing.
#pragma once

#include "engine/board/live_level.h"

namespace engine {

class PauseHold {
  public:
    PauseHold() {
        if (level_) ++level_->holds.pauses;
    }
    PauseHold(PauseHold&& other) noexcept : level_(other.level_), held_(std::exchange(other.held_, false)) {}
    PauseHold& operator=(PauseHold&&) = delete;
    ~PauseHold() { release(); }

    void release();

  private:
    LevelRef level_;
    bool held_ = true;
};

}  // namespace engine
