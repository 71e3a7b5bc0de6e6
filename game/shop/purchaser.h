// The door to the store in which goods cost money. There is none in this build, so `current` is empty;
// windows hide what can't be bought.
#pragma once

#include <string_view>

namespace game {

class Purchaser {
  public:
    static inline Purchaser* current = nullptr;
    virtual ~Purchaser() = default;

    // The product's word, as CashShopInfo::PayID has it. What it brings is granted when the store has been
    // paid.
    virtual void BuyProduct(std::string_view word) = 0;
};

}  // namespace game
