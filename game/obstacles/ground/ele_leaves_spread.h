// Lawn in the ground of a cell. It spreads with every match and effect that begins on it (lawns.h), and
// never leaves the board. Neighbouring cells of it are one picture (GrownArea).
#pragma once

#include "engine/board/under_ground_ele.h"

namespace game {

using namespace platform;

class EleLeavesSpread : public engine::UnderGroundEle {
    COMPONENT(EleLeavesSpread, UnderGroundEle)
  public:
    void init(int c, int r, std::shared_ptr<engine::ItemConfig> pItemConfig) override;
};

}  // namespace game
