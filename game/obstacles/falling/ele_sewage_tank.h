// A tank of sewage falls with the pieces. When it breaks, it bursts over the cells around it a moment later.
#pragma once

#include "game/obstacles/ele_drop_block.h"

namespace game {

class EleSewageTank : public EleDropBlock {
    COMPONENT(EleSewageTank, EleDropBlock)
  public:
    bool canBeSwapped() const override { return true; }
    void onBroken(int c, int r) override;
};

}  // namespace game
