#include "engine/board/level.h"
#include "game/flow/self_play_settings.h"

namespace game {

void SelfPlaySettings::initData() const {
    engine::Level::moveKinds = {.powerUpPair = powerUpPairPriority,
                                .fiveInLine = fiveInLinePriority,
                                .angle = anglePriority,
                                .fourInLine = fourInLinePriority,
                                .threeInLine = threeInLinePriority,
                                .square = squarePriority};
}

}  // namespace game
