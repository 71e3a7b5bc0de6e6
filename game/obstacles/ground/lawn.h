// Lawn in the ground of a cell. It spreads with every match and effect that begins on it (lawns.h), and
// never leaves the board. Neighbouring cells of it are one picture (GrownArea).
#pragma once

#include "engine/board/ground_element.h"

namespace game {

class Lawn : public engine::GroundElement {
    COMPONENT(Lawn, GroundElement)
  public:
    void init(int c, int r, std::shared_ptr<engine::ItemConfig> config) override;
};

}  // namespace game
