// The game's general handler of events: what engine, windows and services ask of the game without knowing it.
// There is one for the whole program. Its handlers are spread over files by topic: board_events.cpp.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class GameEventProcess : public engine::MonoSingleton<GameEventProcess> {
    COMPONENT(GameEventProcess, MonoSingletonBase)
  public:
    void Create() {}  // by being asked for
    void onDestroy() override { boardEvents.unregisterFor(*this); }

  protected:
    void Init() override { boardEvents.registerFor(*this); }

  private:
    Sequence removeRope(Ref<Component> rope, int column, int row, bool horizontal);
    static void setColorPool();

    static const engine::EventTable<GameEventProcess> boardEvents;
};

}  // namespace game
