// Hears what concerns the live events' records as a whole, which is that the player begins anew.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/mono_singleton.h"

namespace game {

using namespace platform;

class ActivityDataEventReceiver : public engine::MonoSingleton<ActivityDataEventReceiver> {
    COMPONENT(ActivityDataEventReceiver, MonoSingletonBase)
  public:
    void Create() {}  // by being asked for
    void onDestroy() override { events.unregisterFor(*this); }

  protected:
    void Init() override { events.registerFor(*this); }

  private:
    static const engine::EventTable<ActivityDataEventReceiver> events;
};

}  // namespace game
