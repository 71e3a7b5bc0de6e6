/*
 * Keeps the list of living offers, which each one joins in its constructor and leaves in its
 * destructor.
 */
#include "game/shop/shop_offer.h"

namespace game {

namespace {

std::vector<const ShopOffer*>& offers() {
    // Made on first use, so that static offers in other files can join in whatever order they are
    // built. The list is complete before the first of them is, and so is destroyed after them.
    static std::vector<const ShopOffer*> all;
    return all;
}

}  // namespace

ShopOffer::ShopOffer(const Row& r) : row(r) { offers().push_back(this); }
ShopOffer::~ShopOffer() { std::erase(offers(), this); }

const std::vector<const ShopOffer*>& ShopOffer::all() { return offers(); }

}  // namespace game
