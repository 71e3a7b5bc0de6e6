#include "engine/board/collected_part.h"

#include "engine/level/level_game.h"

namespace engine {

DESCRIBE(CollectedPart) {
    using C = CollectedPart;
    c.field("obstacleName", &C::obstacleName).field("clip", &C::clip).field("leavesItself", &C::leavesItself);
}

void CollectedPart::collect() { LevelGame::current().collectPart(*this); }

}  // namespace engine
