// The pieces that something holds still while it moves them. The player's fingers wait for all of them.
#pragma once

#include <vector>

#include "engine/board/of_level.h"
#include "engine/pieces/jewel.h"

namespace engine {

class HeldJewels : public OfLevel<HeldJewels> {
  public:
    void add(Jewel& piece) {
        remove(piece);
        moving_.push_back(&piece);
    }
    void remove(Jewel& piece) { std::erase(moving_, LifeRef<Jewel>(&piece)); }
    void reset() { moving_.clear(); }  // a new deal

    bool isJewelMoving() {
        std::erase_if(moving_, [](const LifeRef<Jewel>& piece) { return !piece; });
        return !moving_.empty();
    }

  private:
    std::vector<LifeRef<Jewel>> moving_;
};

}  // namespace engine
