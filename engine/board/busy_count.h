// Holds one of the board's busy counters raised for as long as it lives: kept as a local of a timed sequence,
// it gives the count back also when the sequence is cut short. Once another level has begun it leaves the
// counter alone.
#pragma once

#include <utility>

#include "engine/board/board_state.h"

namespace engine {

class BusyCount {
  public:
    BusyCount() = default;
    explicit BusyCount(int Holds::*counter)
        : counter_(counter), generation_(BoardState::instance().generation) {
        ++(BoardState::instance().holds.*counter);
    }
    BusyCount(BusyCount&& other) noexcept
        : counter_(std::exchange(other.counter_, nullptr)), generation_(other.generation_) {}
    BusyCount& operator=(BusyCount&& other) noexcept {
        release();
        counter_ = std::exchange(other.counter_, nullptr);
        generation_ = other.generation_;
        return *this;
    }
    ~BusyCount() { release(); }

    void release() {
        BoardState& board = BoardState::instance();
        if (counter_ && generation_ == board.generation && board.holds.*counter_ > 0)
            --(board.holds.*counter_);
        counter_ = nullptr;
    }

  private:
    int Holds::*counter_ = nullptr;
    uint32_t generation_ = 0;
};

// The same for a flag that is set while an effect runs.
class BusyFlag {
  public:
    explicit BusyFlag(bool Holds::*flag) : flag_(flag), generation_(BoardState::instance().generation) {
        BoardState::instance().holds.*flag = true;
    }
    BusyFlag(BusyFlag&& other) noexcept
        : flag_(std::exchange(other.flag_, nullptr)), generation_(other.generation_) {}
    ~BusyFlag() { release(); }

    void release() {
        BoardState& board = BoardState::instance();
        if (flag_ && generation_ == board.generation) board.holds.*flag_ = false;
        flag_ = nullptr;
    }

  private:
    bool Holds::*flag_;
    uint32_t generation_;
};

}  // namespace engine
