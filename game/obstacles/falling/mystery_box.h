// A box that leaves a power-up in its cell when it is open.
#pragma once

#include "game/obstacles/falling_obstacle.h"

namespace game {

class MysteryBox : public FallingObstacle {
    COMPONENT(MysteryBox, FallingObstacle)
  public:
    void onCleared() override {}  // its shards come by themselves, as those of pieces
    void onBroken(int c, int r) override;
};

}  // namespace game
