// A stone with crystals in it. Only power-ups crack it; then matches beside it break it, too.
#pragma once

#include "game/obstacles/falling/ele_drop_lives.h"

namespace game {

class EleCrystalStone : public EleDropLives {
    COMPONENT(EleCrystalStone, EleDropLives)
  public:
    bool canBeHitByNeighbor() const override { return lives() < 2; }
};

}  // namespace game
