// Creatures that hop between the pieces of a board.
#pragma once

#include "engine/core/cell.h"
#include "platform/scene/component.h"

namespace engine {

using namespace platform;

class Kw_Ghost : public Component {
    COMPONENT(Kw_Ghost, Component)
  public:
    int column = 0, row = 0;
    bool neighbors = false;

    virtual void OnHit(int /*powerup*/) {}
    void SetLocation(int _column, int _row) { column = _column, row = _row; }
    // The cell of a random piece to hop to, or (-1, -1).
    Vec2 GetDestination() const;
};

}  // namespace engine
