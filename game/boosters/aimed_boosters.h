// What the boosters do to the board that the player aims at it: the glove sweeps a column, the cross a row,
// the hammer strikes one cell.
#pragma once

#include "platform/scene/component.h"

namespace game {

class AimedBoosters : public Component {
    COMPONENT(AimedBoosters, Component)
  public:
    static inline Ref<AimedBoosters> current;

    void useGlove(int column);
    Sequence sweepRow(int row);
    Sequence strike(int column, int row);

    void onCreate() override { current = this; }

  private:
    Sequence sweepColumn(int column);
    Sequence hitTarget(int column, int row);
};

}  // namespace game
