// Delivers the waiting events of the bus each frame. Made with the first handler, it lives through all
// scenes.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/mono_singleton.h"

namespace engine {

class EventSystemMan : public MonoSingleton<EventSystemMan> {
    COMPONENT(EventSystemMan, MonoSingletonBase)
  public:
    void onUpdate() override { EventSystem::Instance().Tick(); }
    void Check() {}
};

}  // namespace engine
