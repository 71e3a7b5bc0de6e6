// An eye in a rock, which only lines and bombs can harm. At anything else beside it, it shakes its lid.
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/play_clip.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;

class Eye : public EleCrate {
    COMPONENT(Eye, EleCrate)
  public:
    void OnHit(const BlockHit& hit) override;

  private:
    double LastHitTime_ = -1;
};

DESCRIBE(Eye) {}

void Eye::OnHit(const BlockHit& hit) {
    constexpr double pause = 0.2;
    isDelaySetBlockNull = hit.delaySetBlcokNull;
    if (HitLives < 1) return;
    if (hit.powerup < 1) playClip(object(), "EyeDontHit");
    const auto kind = GameEnum::powerUpType(hit.powerup);
    if (kind != GameEnum::powerUpType::LINE && kind != GameEnum::powerUpType::BOMB) return;
    if (Child) return EleCrate::OnHit(hit);  // what lies on it takes its hits
    const double now = Clock::shared().now();
    if (now - LastHitTime_ < pause) return;
    LastHitTime_ = now;
    HitLives > 1 ? LoseLife() : BreakUp(-1);
}

}  // namespace game
