#include "game/hud/top_figure.h"

#include "platform/base/random.h"
#include "platform/motion/state_machine.h"

namespace game {

DESCRIBE(TopFigure) {
    c.operation("ChooseIdle", &TopFigure::chooseIdle);
    c.operation("StopLookingAround", &TopFigure::stopLookingAround);
}

void TopFigure::chooseIdle() {
    static Random own(1);  // leaves the chances of the game alone
    object().get<StateMachine>()->setInt("Idle", own.range(0, 2));
}

void TopFigure::stopLookingAround() { object().get<StateMachine>()->setInt("Idle", 0); }

}  // namespace game
