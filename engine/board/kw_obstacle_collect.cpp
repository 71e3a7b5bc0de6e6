#include "engine/board/kw_obstacle_collect.h"

#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(Kw_ObstacleCollect) { c.field("ObstacleName", &Kw_ObstacleCollect::ObstacleName); }

void Kw_ObstacleCollect::StartCollect() {
    EventSystem::Instance().PushSynchronizationEvent("EVENT_START_COLLECT", ObstacleName, &object());
}

}  // namespace engine
