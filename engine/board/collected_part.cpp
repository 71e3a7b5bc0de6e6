#include "engine/board/collected_part.h"
#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(CollectedPart) {
    using C = CollectedPart;
    c.field("obstacleName", &C::obstacleName).field("clip", &C::clip).field("leavesItself", &C::leavesItself);
}

void CollectedPart::collect() { EventSystem::instance().sendNow("EVENT_START_COLLECT", this); }

}  // namespace engine
