/*
 * Sends an event that carries the component itself when collecting starts, and describes its three
 * fields under the names given here.
 */
#include "engine/board/kw_obstacle_collect.h"

#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(Kw_ObstacleCollect) {
    using C = Kw_ObstacleCollect;
    c.field("ObstacleName", &C::ObstacleName).field("clip", &C::clip).field("leavesItself", &C::leavesItself);
}

void Kw_ObstacleCollect::StartCollect() {
    EventSystem::Instance().PushSynchronizationEvent("EVENT_START_COLLECT", this);
}

}  // namespace engine
