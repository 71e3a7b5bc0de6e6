// The Sunny Sale (midYearDiscountPack): two packs of goods side by side for money, each once a period; what
// is in them depends on how far the player has come (game/MidYearDiscountPack.tsv).
#pragma once

#include <array>

#include "engine/core/goods_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

struct CashShopInfo;

struct MidYearPackInfo {
    int startLevel;
    int productID;  // in the cash shop
    std::vector<engine::GoodsItem> awards;
};

class MidYearPackData : public engine::Singleton<MidYearPackData> {
  public:
    static constexpr int offers = 2;

    engine::Stored<int> isBought1{"midYearDiscountPack_buyFlag1"};
    engine::Stored<int> isBought2{"midYearDiscountPack_buyFlag2"};

    // From 0.
    engine::Stored<int>& isBought(int offer) { return offer == 0 ? isBought1 : isBought2; }
    // What the player would get for his money now; none below the first row's level.
    static const MidYearPackInfo* offered(int offer);
    static const CashShopInfo* product(const MidYearPackInfo& pack);
    static bool sells(std::string_view product);  // at any level

    bool hasOffer();  // one that isn't bought
    void reset();
};

}  // namespace game
