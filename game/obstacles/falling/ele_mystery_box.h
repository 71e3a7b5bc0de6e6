// A box that leaves a power-up in its cell when it is open.
#pragma once

#include "game/obstacles/ele_drop_block.h"

namespace game {

class EleMysteryBox : public EleDropBlock {
    COMPONENT(EleMysteryBox, EleDropBlock)
  public:
    void onCleared() override {}  // its shards come by themselves, as those of pieces
    void onBroken(int c, int r) override;
};

}  // namespace game
