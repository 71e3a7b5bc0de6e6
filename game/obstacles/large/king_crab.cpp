// The king crab: matches beside it don't impress it. Without its armour and its crown it jumps to the top
// bar.
#include "game/obstacles/fly_target.h"
#include "game/obstacles/large/large_obstacle.h"

namespace game {

class KingCrab : public LargeObstacle {
    COMPONENT(KingCrab, LargeObstacle)
  public:
    Ref<Object> kingCrabFlyTarget, body;

  protected:
    HitRule hitRule() const override {
        HitRule rule = LargeObstacle::hitRule();
        rule.beside = HitRule::Beside::never;
        return rule;
    }
    void leave() override {
        FlyTarget::send(kingCrabFlyTarget.get());
        if (body) body->setActive(false);
    }
};

DESCRIBE(KingCrab) {
    c.field("kingCrabFlyTarget", &KingCrab::kingCrabFlyTarget).field("body", &KingCrab::body);
}

}  // namespace game
