// More moves for a level that has run out of them, and what they cost: nothing in the first levels, else one of
// the player's own goods for five moves if there is one, else coins, more each time in one level.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"

namespace game {

struct MoveOffer {
    enum class Pay { ownGood, nothing, coins };
    Pay pay = Pay::coins;
    int cost = 0;  // coins; what they are worth where they are free
    std::vector<engine::GoodsItem> goods;
    bool raisesPrice = false;  // of the next one in this level, as all do that cost coins

    static MoveOffer next();
    void withdraw() const;      // moves come from elsewhere, and the next one costs what this did
    static int ownFiveMoves();  // goods that the player has
    int missing() const;        // coins
    bool canPay() const { return missing() == 0; }
    // False, and nothing happens, when the player can't pay.
    bool take() const;
};

}  // namespace game
