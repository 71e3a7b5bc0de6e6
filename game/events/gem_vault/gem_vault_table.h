// The stages of the gem vault (game/GemVault.tsv): the gems of each wall, and what the chest behind its gate
// holds.
#pragma once

#include <string>
#include <vector>

#include "engine/core/goods_item.h"
#include "game/events/gem_vault/gem_vault_wall.h"

namespace game {

struct GemVaultInfo {
    int index = 0;  // of the stage, from 1
    std::vector<engine::GoodsItem> awards;
    std::vector<GemVaultRectangle> gems;  // without places yet
    std::vector<std::string> pictures;    // of each gem
    std::string colour;                   // of its bricks and its gate

    int side() const { return 3 + index; }  // of its wall, in bricks
};

struct GemVaultTable {
    static const GemVaultInfo* find(int id);  // none without a row
};

}  // namespace game
