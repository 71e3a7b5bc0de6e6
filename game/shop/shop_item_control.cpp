/*
 * Fills a card of the shop window and passes its button on to the purchase. SetInit takes a row of
 * the cash shop, SetOffer what an event sells, and BuyButtonClick later works from the pointers
 * these two keep. Row and offer have to live longer than the card.
 */
#include "game/shop/shop_item_control.h"

#include "engine/core/props_type.h"
#include "game/config/config_manager.h"
#include "game/shop/purchaser.h"
#include "game/shop/shop_offer.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(ShopItemControl) {
    using C = ShopItemControl;
    c.field("ItemIcon", &C::ItemIcon_).field("icons", &C::icons_);
    c.field("NameText", &C::NameText_).field("GoldText", &C::GoldText_).field("MoneyText", &C::MoneyText_);
    c.field("goods", &C::goods_).field("good", &C::good_);
    c.operation("BuyButtonClick", &C::BuyButtonClick);
}

void ShopItemControl::SetInit(const CashShopInfo& itemInfo, size_t place) {
    itemInfo_ = &itemInfo;
    // The last picture serves all further places: of four pictures, place 3 and place 7 both get
    // index 3. An empty list leaves the picture as it is.
    if (!icons_.empty()) ItemIcon_->picture = icons_[std::min(place, icons_.size() - 1)];
    if (NameText_) NameText_->setText(itemInfo.Name);
    if (GoldText_) GoldText_->setText(std::to_string(itemInfo.GetCoin()));
    MoneyText_->setText(itemInfo.GetPriceStr());
    // Cards without a place for goods end here. The others get one icon for each award but gold,
    // whose amount is in the coin text.
    if (!goods_) return;
    for (const engine::GameItemConf& good : itemInfo.awardInfo)
        if (good.props() != engine::GameEnum::propsType::gold)
            clone(good_, goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void ShopItemControl::SetOffer(const ShopOffer& offer) {
    offer_ = &offer;
    itemInfo_ = ConfigManager::Instance().cashShopConfMan.GetByWord(offer.row.product);
    ItemIcon_->picture = Picture(offer.row.picture);
    NameText_->setText(offer.row.name);
    // An offer without a coins function hides the coin text, and the function is called only where
    // there is one.
    GoldText_->object().setActive(offer.row.coins);
    if (offer.row.coins) GoldText_->setText(std::to_string(offer.row.coins()));
    if (itemInfo_) MoneyText_->setText(itemInfo_->GetPriceStr());
}

void ShopItemControl::BuyButtonClick() {
    // The offer's own function goes before the purchase, even when the product has a row.
    if (offer_ && offer_->row.pressed)
        offer_->row.pressed();
    else if (itemInfo_)
        Purchaser::Instance().BuyProduct(itemInfo_->PayID);
}

}  // namespace game
