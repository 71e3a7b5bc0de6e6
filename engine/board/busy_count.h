// Holds one of the board's busy counters raised for as long as it lives: kept as a local of a timed sequence,
// it gives the count back also when the sequence is cut short. Once its level is over it does nothing.
#pragma once

#include "engine/board/live_level.h"

namespace engine {

class BusyCount {
  public:
    BusyCount() = default;
    explicit BusyCount(int Holds::*counter) : counter_(counter) {
        if (level_) ++(level_->holds.*counter);
    }
    BusyCount(BusyCount&& other) noexcept : counter_(other.counter_), level_(other.level_) {
        other.counter_ = nullptr;
    }
    BusyCount& operator=(BusyCount&& other) noexcept {
        if (this == &other) return *this;
        release();
        counter_ = other.counter_;
        level_ = other.level_;
        other.counter_ = nullptr;
        return *this;
    }
    ~BusyCount() { release(); }

    explicit operator bool() const { return counter_; }
    void release() {
        if (counter_ && level_ && level_->holds.*counter_ > 0) --(level_->holds.*counter_);
        counter_ = nullptr;
    }

  private:
    int Holds::*counter_ = nullptr;
    LevelRef level_;
};

// The same for a flag that is set while an effect runs.
class BusyFlag {
  public:
    explicit BusyFlag(bool Holds::*flag) : flag_(flag) {
        if (level_) level_->holds.*flag = true;
    }
    BusyFlag(BusyFlag&& other) noexcept : flag_(other.flag_), level_(other.level_) { other.flag_ = nullptr; }
    ~BusyFlag() { release(); }

    void release() {
        if (flag_ && level_) level_->holds.*flag_ = false;
        flag_ = nullptr;
    }

  private:
    bool Holds::*flag_;
    LevelRef level_;
};

}  // namespace engine
