#include "game/obstacles/falling/mystery_box.h"

#include "engine/level/parts/deal.h"
#include "engine/level/tell_level.h"
namespace game {

DESCRIBE(MysteryBox) {}

void MysteryBox::onBroken(int c, int r) { tellLevel(&engine::LevelDeal::createPowerUpJewel, c, r); }

}  // namespace game
