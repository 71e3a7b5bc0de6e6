// The wool sheep: its woolly hat keeps matches off, and only what is shorn afterwards counts.
#include "game/obstacles/large/large_obstacle.h"

namespace game {

class WoolSheep : public LargeObstacle {
    COMPONENT(WoolSheep, LargeObstacle)
  protected:
    HitRule hitRule() const override {
        constexpr int withHat = 5;
        HitRule rule = LargeObstacle::hitRule();
        if (livesLeft == withHat) rule.beside = HitRule::Beside::never;
        return rule;
    }
};

DESCRIBE(WoolSheep) {}

}  // namespace game
