#include "game/hud/top_dog_anim_event.h"

#include "platform/base/random.h"
#include "platform/motion/state_machine.h"

namespace game {

DESCRIBE(TopDogAnimEvent) {
    c.operation("OnTopDogIdleComplete", &TopDogAnimEvent::OnTopDogIdleComplete);
    c.operation("OnTopDogIdle2Complete", &TopDogAnimEvent::OnTopDogIdle2Complete);
}

void TopDogAnimEvent::OnTopDogIdleComplete() {
    static Random own(1);  // leaves the chances of the game alone
    object().get<StateMachine>()->setInt("Idle", own.range(0, 2));
}

void TopDogAnimEvent::OnTopDogIdle2Complete() { object().get<StateMachine>()->setInt("Idle", 0); }

}  // namespace game
