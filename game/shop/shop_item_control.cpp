#include "game/shop/shop_item_control.h"

#include "game/shop/purchaser.h"
#include "game/ui/item_icon_control.h"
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
    if (!icons_.empty()) ItemIcon_->picture = icons_[std::min(place, icons_.size() - 1)];
    if (NameText_) NameText_->setText(itemInfo.Name);
    if (GoldText_) GoldText_->setText(std::to_string(itemInfo.GetCoin()));
    MoneyText_->setText(itemInfo.GetPriceStr());
    if (!goods_) return;
    for (const engine::GameItemConf& good : itemInfo.awardInfo)
        if (good.props() != engine::GameEnum::propsType::gold)
            clone(good_, goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void ShopItemControl::BuyButtonClick() { Purchaser::Instance().BuyProduct(itemInfo_->PayID); }

}  // namespace game
