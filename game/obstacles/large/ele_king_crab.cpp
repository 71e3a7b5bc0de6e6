// The king crab: matches beside it don't impress it. Without its armour and its crown it jumps to the top
// bar.
#include "game/obstacles/fly_target.h"
#include "game/obstacles/large/ele_large.h"

namespace game {

class EleKingCrab : public EleLarge {
    COMPONENT(EleKingCrab, EleLarge)
  public:
    Ref<Object> kingCrabFlyTarget, body;

  protected:
    HitRule hitRule() const override {
        HitRule rule = EleLarge::hitRule();
        rule.beside = HitRule::Beside::never;
        return rule;
    }
    void leave() override {
        FlyTarget::send(kingCrabFlyTarget.get());
        if (body) body->setActive(false);
    }
};

DESCRIBE(EleKingCrab) {
    c.field("kingCrabFlyTarget", &EleKingCrab::kingCrabFlyTarget).field("body", &EleKingCrab::body);
}

}  // namespace game
