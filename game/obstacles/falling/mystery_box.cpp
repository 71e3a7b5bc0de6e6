#include "game/obstacles/falling/mystery_box.h"

namespace game {

DESCRIBE(MysteryBox) {}

void MysteryBox::onBroken(int c, int r) {
    engine::EventSystem::instance().sendNow("EVENT_CREATE_POWERUP_JEWEL", c, r);
}

}  // namespace game
