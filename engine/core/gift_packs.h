// Packs: goods that are several others, with ids above 10000. Tables and events give them like any good, and
// so they do random sums of coins. Whoever gives goods opens them first, once, and then credits and shows what
// came out. What is in a pack the game tells.
#pragma once

#include "engine/core/goods_item.h"
#include "engine/core/hooks.h"

namespace engine {

struct GiftPacks : Singleton<GiftPacks> {
    Hook<const std::vector<GoodsItem>*(int id)> itemsOf;  // none for an unknown one

    // With what is in them in place of packs, and a sum in place of a random one.
    std::vector<GoodsItem> open(const std::vector<GoodsItem>& goods) const;
    // What such a pack holds, for whoever only looks into it; empty for any other good.
    std::vector<GoodsItem> contentOf(const GoodsItem& pack) const;
};

}  // namespace engine
