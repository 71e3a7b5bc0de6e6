// What a live event sells in the coin shop, too, while it can be had there: a card above the packs. The event
// has a static object beside its own code:
//
//   const ShopOffer offer({.product = GoldPigData::product,
//                          .picture = "piggyBank",
//                          .name = "IDS_COMMON_PIGGN_BANK_WIN_1",
//                          .offered = [] { return GoldPigData::instance().isFull(); }});
#pragma once

#include <string_view>
#include <vector>

namespace game {

class ShopOffer {
  public:
    struct Row {
        std::string_view product;  // a row of game/CashShop.tsv
        std::string_view picture, name;
        bool (*offered)() = nullptr;
        int (*coins)() = nullptr;     // that it brings, if only coins
        void (*pressed)() = nullptr;  // in place of buying it at once
    };

    explicit ShopOffer(const Row& row);
    ShopOffer(const ShopOffer&) = delete;
    ~ShopOffer();

    static const std::vector<const ShopOffer*>& all();

    const Row row;
};

}  // namespace game
