#include "game/obstacles/falling/ele_mystery_box.h"

namespace game {

DESCRIBE(EleMysteryBox) {}

void EleMysteryBox::onBroken(int c, int r) {
    engine::EventSystem::instance().sendNow("EVENT_CREATE_POWERUP_JEWEL", c, r);
}

}  // namespace game
