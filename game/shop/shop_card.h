// A card of the coin shop, with one product: coins, a pack of several goods, no advertisements any more, or
// what a live event sells.
#pragma once

#include "game/config/shop_tables.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class ShopOffer;

class ShopCard : public Component {
    COMPONENT(ShopCard, Component)
  public:
    // `place` is the product's among those of its kind, by which it gets its picture.
    void setProduct(const CashShopInfo& itemInfo, size_t place);
    void setOffer(const ShopOffer& offer);
    const ShopOffer* offer() const { return offer_; }
    const CashShopInfo* itemInfo() const { return itemInfo_; }
    void buy();

  private:
    const CashShopInfo* itemInfo_ = nullptr;
    const ShopOffer* offer_ = nullptr;
    Ref<Image> itemIcon_;
    std::vector<Picture> icons_;
    Ref<Text> nameText_, goldText_, moneyText_;
    Ref<Object> goods_;  // where all but the coins go
    Template good_;      // one of them
};

}  // namespace game
