// The pieces that the refill brings for one match. They wait for one another, or three of four would clear
// before the last one is there. Each of them keeps the match (Jewel::plannedMatch); PowerUpPlanner makes it.
#pragma once

#include <vector>

#include "platform/scene/life_ref.h"

namespace engine {

class Jewel;

class PlannedMatch {
  public:
    explicit PlannedMatch(size_t size) : size_(size) {}

    void add(Jewel& piece);
    // Until all have landed. When one is gone, or the board rests without them, the others are like any
    // piece.
    bool isWaiting();

  private:
    size_t size_;
    std::vector<platform::LifeRef<Jewel>> pieces_;  // that have come in
    bool isOver_ = false;
};

}  // namespace engine
