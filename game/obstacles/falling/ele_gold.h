// Coins among the pieces of levels that are played for gold.
#pragma once

#include "game/obstacles/ele_drop_block.h"

namespace game {

class EleGold : public EleDropBlock {
    COMPONENT(EleGold, EleDropBlock)
  public:
    // Not while the player still moves them.
    void OnDestroyCallBack() override {
        if (!swiping) EleDropBlock::OnDestroyCallBack();
    }
};

}  // namespace game
