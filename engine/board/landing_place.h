// A cell that something thrown is going to land in: nothing falls into it or out of it, its piece stays as it
// is, and no other throw chooses it. All of that is given back once, when this ends.
#pragma once

#include <utility>

#include "engine/board/level_ref.h"
#include "engine/core/cell.h"
#include "platform/scene/life_ref.h"

namespace engine {

class Jewel;
class Board;

class LandingPlace {
  public:
    LandingPlace(Board& board, Cell cell);
    LandingPlace(LandingPlace&& other) noexcept
        : cell_(other.cell_),
          piece_(other.piece_),
          held_(std::exchange(other.held_, false)),
          level_(other.level_) {}
    LandingPlace& operator=(LandingPlace&& other) noexcept {
        release();
        cell_ = other.cell_;
        piece_ = other.piece_;
        held_ = std::exchange(other.held_, false);
        level_ = other.level_;
        return *this;
    }
    ~LandingPlace() { release(); }

    Cell cell() const { return cell_; }
    void release();

  private:
    Cell cell_;
    platform::LifeRef<Jewel> piece_;  // that stood there
    bool held_ = true;
    LevelRef level_;
};

}  // namespace engine
