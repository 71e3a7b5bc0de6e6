// The wool sheep: its woolly hat keeps matches off, and only what is shorn afterwards counts.
#include "game/obstacles/large/ele_large.h"

namespace game {

class EleWoolSheep : public EleLarge {
    COMPONENT(EleWoolSheep, EleLarge)
  protected:
    HitRule hitRule() const override {
        constexpr int withHat = 5;
        HitRule rule = EleLarge::hitRule();
        if (livesLeft == withHat) rule.beside = HitRule::Beside::never;
        return rule;
    }
};

DESCRIBE(EleWoolSheep) {}

}  // namespace game
