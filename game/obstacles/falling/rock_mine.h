// A mine in a shell of rock. The hit that takes the last piece of the shell lights it; it falls on if it can,
// burns down, and takes everything around its cell along.
#pragma once

#include <optional>

#include "engine/level/settle_hold.h"
#include "game/obstacles/falling_obstacle.h"

namespace game {

class RockMine : public FallingObstacle {
    COMPONENT(RockMine, FallingObstacle)
  public:
    void onHitPointsLost(int lives, const engine::HitCause& info) override;
    void onCleared() override;
    float destroyDelay() const override { return fuse_; }
    float waitAfterLanding() override { return 0.3f; }
    void onDisable() override;

  private:
    Sequence explode();

    float fuseTime_ = 0.9f;    // seconds from its last hit
    Ref<ClipPlayer> burning_;  // plays "Burn" meanwhile
    double lastHitTime_ = 0;
    float fuse_ = 0;  // what is left of that time when it goes off
    std::optional<engine::SettleHold> lit_;
};

}  // namespace game
