/*
 * Fills one card of the coin shop and starts its purchase. A card gets either a table row through
 * setProduct or an event's offer through setOffer, and both leave pointers behind that buy reads
 * later. Neither the row nor the offer is copied, so both must outlive the card.
 */
#include "game/shop/shop_card.h"

#include "engine/core/goods_type.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/shop/purchaser.h"
#include "game/shop/shop_offer.h"
#include "game/ui/goods/goods_icon.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(ShopCard) {
    using C = ShopCard;
    c.field("itemIcon", &C::itemIcon_).field("icons", &C::icons_);
    c.field("nameText", &C::nameText_).field("goldText", &C::goldText_).field("moneyText", &C::moneyText_);
    c.field("goods", &C::goods_).field("good", &C::good_);
    c.operation("Buy", &C::buy);
}

void ShopCard::setProduct(const CashShopInfo& itemInfo, size_t place) {
    itemInfo_ = &itemInfo;
    // Places past the last picture share it: with three pictures, place 5 gives min(5, 2) = 2. The
    // test for an empty list keeps size() - 1 from wrapping round.
    if (!icons_.empty()) itemIcon_->picture = icons_[std::min(place, icons_.size() - 1)];
    if (nameText_) nameText_->setText(itemInfo.name);
    if (goldText_) goldText_->setText(std::to_string(itemInfo.coinCount()));
    moneyText_->setText(itemInfo.priceText());
    if (!goods_) return;
    // Gold gets no icon among the goods, as goldText_ has the coin count.
    for (const engine::GoodsItem& good : itemInfo.awards)
        if (good.type() != engine::GameEnum::GoodsType::gold)
            clone(good_, goods_.get())->get<GoodsIcon>()->show(good);
}

void ShopCard::setOffer(const ShopOffer& offer) {
    offer_ = &offer;
    // Null for a product that the table lacks. The price text then stays as it was, and buy acts
    // only if the offer has its own pressed function.
    itemInfo_ = Tables::instance().cashShopTable.byWord(offer.row.product);
    itemIcon_->picture = Picture(offer.row.picture);
    nameText_->setText(offer.row.name);
    goldText_->object().setActive(offer.row.coins);
    if (offer.row.coins) goldText_->setText(std::to_string(offer.row.coins()));
    if (itemInfo_) moneyText_->setText(itemInfo_->priceText());
}

void ShopCard::buy() {
    if (offer_ && offer_->row.pressed)
        offer_->row.pressed();
    else if (itemInfo_)
        Purchaser::instance().buyProduct(itemInfo_->word);
}

}  // namespace game
