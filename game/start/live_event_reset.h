// Hears what concerns the live events' records as a whole: the player begins anew, or comes back as he was.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/singleton_component.h"

namespace game {

using namespace platform;

class LiveEventReset : public engine::SingletonComponent<LiveEventReset> {
    COMPONENT(LiveEventReset, SingletonComponentBase)
  public:
    void create() {}  // by being asked for
    void onDestroy() override { events.unregisterFor(*this); }

  protected:
    void init() override { events.registerFor(*this); }

  private:
    static const engine::EventTable<LiveEventReset> events;
};

}  // namespace game
