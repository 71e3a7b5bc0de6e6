// Keeps the board from being judged settled while something is on its way that was collected or will change
// it. When the last of these holds is given back, the controller looks for new matches. Held by the sequence
// that moves the thing, so that it is given back however that ends; one of an earlier level does nothing.
#pragma once

#include "engine/board/board_state.h"
#include "engine/level/tell_level.h"
#include "platform/base/log.h"

namespace engine {

class SettleHold {
  public:
    SettleHold() : generation_(BoardState::instance().generation) {
        tellLevel(&LevelController::holdJudgement, 1);
    }
    SettleHold(SettleHold&& other) noexcept
        : generation_(other.generation_), held_(std::exchange(other.held_, false)) {}
    SettleHold& operator=(SettleHold&&) = delete;
    ~SettleHold() {
        try {
            release();
        } catch (const std::exception& e) {
            logError("After a flight: ", e.what());
        }
    }

    void release() {
        const BoardState& board = BoardState::instance();
        if (std::exchange(held_, false) && generation_ == board.generation && board.holds.judgement > 0)
            tellLevel(&LevelController::holdJudgement, -1);
    }

  private:
    uint32_t generation_;
    bool held_ = true;
};

}  // namespace engine
