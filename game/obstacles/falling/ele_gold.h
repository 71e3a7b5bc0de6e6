// Coins among the pieces of levels that are played for gold.
#pragma once

#include "game/obstacles/ele_drop_block.h"

namespace game {

class EleGold : public EleDropBlock {
    COMPONENT(EleGold, EleDropBlock)
  public:
    // Not while the player still moves them.
    void onCleared() override {
        if (!swiping) EleDropBlock::onCleared();
    }
};

}  // namespace game
