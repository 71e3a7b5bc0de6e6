// Packs: goods that are several others, with ids above 10000. Tables and events give them like any good, and
// so they do random sums of coins. Whoever gives goods opens them first, once, and then credits and shows
// what came out.
#pragma once

#include "engine/core/goods_item.h"

namespace game::GiftPacks {

// With what is in them in place of packs, and a sum in place of a random one.
std::vector<engine::GoodsItem> open(const std::vector<engine::GoodsItem>& goods);
// What such a pack holds, for whoever only looks into it; empty for any other good.
std::vector<engine::GoodsItem> contentOf(const engine::GoodsItem& pack);

}  // namespace game::GiftPacks
