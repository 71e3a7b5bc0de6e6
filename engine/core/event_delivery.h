// Delivers the waiting events of the bus each frame. Made with the first handler, it lives through all
// scenes.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/singleton_component.h"

namespace engine {

class EventDelivery : public SingletonComponent<EventDelivery> {
    COMPONENT(EventDelivery, SingletonComponentBase)
  public:
    void onUpdate() override { EventSystem::instance().tick(); }
    void check() {}
};

}  // namespace engine
