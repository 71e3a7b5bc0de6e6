// Coins among the pieces of levels that are played for gold.
#pragma once

#include "game/obstacles/falling_obstacle.h"

namespace game {

class FallingCoins : public FallingObstacle {
    COMPONENT(FallingCoins, FallingObstacle)
  public:
    // Not while the player still moves them.
    void onCleared() override {
        if (!claims.swap) FallingObstacle::onCleared();
    }
};

}  // namespace game
