#include "game/flow/ai_manager.h"

#include "engine/board/level.h"

namespace game {

void AiManager::initData() const {
    engine::Level::moveKinds = {.powerUpPair = MatchType5,
                                .fiveInLine = MatchType1,
                                .angle = MatchType2,
                                .fourInLine = MatchType3,
                                .threeInLine = MatchType6,
                                .square = MatchType7};
}

}  // namespace game
