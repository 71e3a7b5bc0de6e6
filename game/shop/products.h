// What is sold for money (game/CashShop.tsv), and what it brings. A row with awards brings these; what brings
// something else has a ProductGrant beside the code that knows it:
//
//   const ProductGrant pass("season", [](const CashShopInfo&) { return buyPass(); });
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/config/shop_tables.h"

namespace game {

class ProductGrant {
  public:
    // Gives at once, by calls, never by events that a killed game would lose. True also when the player has
    // it already, false when it can't be given now: the order stays open then.
    using Give = bool (*)(const CashShopInfo& row);
    ProductGrant(std::string_view word, Give give);

    std::string_view word;
    Give give;
};

namespace Products {

constexpr int minutesOfLives = 120;  // that the lives' shop sells without limit

// All that can be bought.
std::vector<std::string> words();
bool isSold(std::string_view word);
bool give(std::string_view word);

}  // namespace Products

}  // namespace game
