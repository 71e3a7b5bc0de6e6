#include "game/events/discount_pack/limited_time_gift_control.h"

#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/discount_pack/discount_gift_pack_data.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/session_manager.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(LimitedTimeGiftControl) {
    using C = LimitedTimeGiftControl;
    c.field("goods", &C::goods_).field("TimeText", &C::TimeText_).field("cashText", &C::cashText_);
    c.operation("BuyButtonClick", &C::BuyButtonClick);
}

const engine::EventTable<LimitedTimeGiftControl> LimitedTimeGiftControl::events = {
    {"EVENT_PRODUCT_BOUGHT",
     [](LimitedTimeGiftControl& window, const engine::Payload&) {
         if (DiscountGiftPackData::Instance().isBought == 1) window.close();
     }},
};

void LimitedTimeGiftControl::close() { object().get<Popup>()->Close(); }

void LimitedTimeGiftControl::onStart() {
    constexpr float opened = 0.3f;  // seconds until the window stands
    const DiscountGiftPackConf* pack = DiscountGiftPackData::Instance().offered();
    if (!pack) return;
    for (const engine::GameItemConf& good : pack->rewardList)
        clone(Template("UI/Shop/PackGood"), goods_.get())
            ->get<ItemIconControl>()
            ->SetInfo(good, false, true, opened, good.id == int(engine::GameEnum::propsType::gold));
    const CashShopInfo* product = DiscountGiftPackData::product(*pack);
    if (!product) return;
    cashText_->setText(product->GetPriceStr());
    SessionManager::Instance().OnViewOffer(product->PayID);
}

void LimitedTimeGiftControl::onUpdate() {
    const int left =
        SwitchRuntimeMan::Instance().GetActivityCloseTime(engine::GameEnum::switchType::discountGiftPack);
    if (std::exchange(shownSecond_, left) == left) return;
    if (left == EventPeriod::over) return close();
    TimeText_->setText(ChangeTimeToString(left));
}

void LimitedTimeGiftControl::BuyButtonClick() {
    const DiscountGiftPackConf* pack = DiscountGiftPackData::Instance().offered();
    const CashShopInfo* product = pack ? DiscountGiftPackData::product(*pack) : nullptr;
    if (product) Purchaser::Instance().BuyProduct(product->PayID);
}

}  // namespace game
