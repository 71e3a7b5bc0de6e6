// Hears what the engine layer has to say to the game's data: goods granted and used, a new game, reports.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/singleton_component.h"

namespace game {

using namespace platform;

class PlayerGoodsEvents : public engine::SingletonComponent<PlayerGoodsEvents> {
    COMPONENT(PlayerGoodsEvents, SingletonComponentBase)
  public:
    void create() {}  // by being asked for
    void onDestroy() override { events.unregisterFor(*this); }

  protected:
    void init() override { events.registerFor(*this); }

  private:
    static const engine::EventTable<PlayerGoodsEvents> events;
};

}  // namespace game
