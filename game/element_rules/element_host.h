// Hears what happens to the elements of a board: the level is being built, a move was counted, something was
// destroyed or wants to throw. It stands in the play scene, runs what elements do over time, and knows none
// of them: each family adds the events that it answers beside its own code.
//
//   static const ElementEvents events = {
//       {"EVENT_TILE_DESTORY", [](ElementHost&, const Payload& p) { ... }},
//   };
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class ElementHost : public Component {
    COMPONENT(ElementHost, Component)
  public:
    static inline Ref<ElementHost> current;

    void onCreate() override;
    void onDestroy() override;
};

class ElementEvents : public engine::EventTable<ElementHost> {
  public:
    ElementEvents(std::initializer_list<Row> rows);
};

}  // namespace game
