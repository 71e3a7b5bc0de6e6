#include "game/flow/self_play_settings.h"

#include "engine/board/board.h"

namespace game {

void SelfPlaySettings::initData() const {
    engine::Board::moveKinds = {.powerUpPair = powerUpPairPriority,
                                .fiveInLine = fiveInLinePriority,
                                .angle = anglePriority,
                                .fourInLine = fourInLinePriority,
                                .threeInLine = threeInLinePriority,
                                .square = squarePriority};
}

}  // namespace game
