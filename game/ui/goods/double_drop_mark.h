// The mark of a mission whose items count twice for a while
// (content/templates/keys/widgets/doubleDropItemTipPrefab.xml).
#pragma once

#include "engine/core/game_enum.h"
#include "platform/scene/object.h"

namespace game {

class DoubleDropMark : public Component {
    COMPONENT(DoubleDropMark, Component)
  public:
    // Of the mission that collects pieces, or else of the one that makes power-ups.
    void show(engine::GameEnum::Feature t);

  private:
    Ref<Object> collectJewelIcon_, makePowerUpJewelIcon_;
};

}  // namespace game
