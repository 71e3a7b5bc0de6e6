// Runs what the elements of a board do over time, also when the element itself has gone by then. It stands in
// the play scene and ends all of it with the level.
//
//   ElementHost::current->start(spill(column, row));
#pragma once

#include "platform/scene/component.h"

namespace game {

class ElementHost : public Component {
    COMPONENT(ElementHost, Component)
  public:
    static inline Ref<ElementHost> current;

    void onCreate() override { current = this; }
};

}  // namespace game
