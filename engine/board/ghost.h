// Creatures that hop between the pieces of a board.
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/scene/component.h"

namespace engine {

class Ghost : public Component {
    COMPONENT(Ghost, Component)
  public:
    int column = 0, row = 0;
    bool neighbors = false;

    virtual void onHit(GameEnum::PowerUpType) {}
    void setLocation(int column, int row) { this->column = column, this->row = row; }
    // The cell of a random piece to hop to, or (-1, -1).
    Vec2 chooseDestination() const;
};

}  // namespace engine
