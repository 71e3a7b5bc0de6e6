// A tank of sewage falls with the pieces. When it breaks, it bursts over the cells around it a moment later.
#pragma once

#include "game/obstacles/falling_obstacle.h"

namespace game {

class SewageTank : public FallingObstacle {
    COMPONENT(SewageTank, FallingObstacle)
  public:
    void onEnable() override;
    bool canBeSwapped() const override { return true; }
    void onBroken(int c, int r) override;
};

}  // namespace game
