// Packs: goods that are several others, with ids above 10000. Tables and events give them like any good;
// whoever credits or shows goods opens them first. What is in them the game tells.
#pragma once

#include "engine/core/game_item.h"
#include "engine/core/hooks.h"

namespace engine {

struct GiftPacks : Singleton<GiftPacks> {
    Hook<const std::vector<GoodsItem>*(int id)> itemsOf;  // none for an unknown one

    // With what is in them in place of packs.
    std::vector<GoodsItem> open(const std::vector<GoodsItem>& goods) const;
};

}  // namespace engine
