// A stone with crystals in it. Only power-ups crack it; then matches beside it break it, too.
#pragma once

#include "game/obstacles/falling/falling_with_lives.h"

namespace game {

class CrystalStone : public FallingWithLives {
    COMPONENT(CrystalStone, FallingWithLives)
  public:
    bool canBeHitByNeighbor() const override { return lives() < 2; }
};

}  // namespace game
