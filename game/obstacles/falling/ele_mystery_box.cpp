#include "game/obstacles/falling/ele_mystery_box.h"

namespace game {

DESCRIBE(EleMysteryBox) {}

void EleMysteryBox::DestoryCallBack(int c, int r) {
    engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_CREATE_POWERUP_JEWEL", c, r);
}

}  // namespace game
