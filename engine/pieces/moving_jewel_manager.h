// The pieces that something holds still while it moves them. The player's fingers wait for all of them.
#pragma once

#include <vector>

#include "engine/core/singleton.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

class MovingJewelManager : public Singleton<MovingJewelManager> {
  public:
    void Add(Kw_Jewel& piece) {
        Del(piece);
        moving_.push_back(&piece);
    }
    void Del(Kw_Jewel& piece) { std::erase(moving_, LifeRef<Kw_Jewel>(&piece)); }
    void Reset() { moving_.clear(); }  // a new deal

    bool IsJewelMoving() {
        std::erase_if(moving_, [](const LifeRef<Kw_Jewel>& piece) { return !piece; });
        return !moving_.empty();
    }

  private:
    std::vector<LifeRef<Kw_Jewel>> moving_;
};

}  // namespace engine
