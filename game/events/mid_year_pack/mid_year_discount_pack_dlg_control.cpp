#include "game/events/mid_year_pack/mid_year_discount_pack_dlg_control.h"

#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/mid_year_pack/mid_year_discount_pack_data.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/session_manager.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(MidYearDiscountPackDlgControl) {}

DESCRIBE(MidYearOfferControl) {
    using C = MidYearOfferControl;
    c.field("offer", &C::offer_).field("goods", &C::goods_).field("buy", &C::buy_);
    c.field("soldOut", &C::soldOut_).field("PriceText", &C::PriceText_);
    c.operation("OnStepBtnClick", &C::OnStepBtnClick);
}

const engine::EventTable<MidYearDiscountPackDlgControl> MidYearDiscountPackDlgControl::events = {
    {"EVENT_PRODUCT_BOUGHT",
     [](MidYearDiscountPackDlgControl& window, const engine::Payload& p) {
         if (MidYearDiscountPackData::sells(p[0].asText())) window.object().get<Popup>()->Close();
     }},
};

void MidYearDiscountPackDlgControl::onUpdate() {
    const SwitchRuntimeMan& events = SwitchRuntimeMan::Instance();
    if (events.GetActivityCloseTime(engine::GameEnum::switchType::midYearDiscountPack) == EventPeriod::over)
        object().get<Popup>()->Close();
}

void MidYearOfferControl::onStart() {
    MidYearDiscountPackData& data = MidYearDiscountPackData::Instance();
    const MidYearDiscountPackConf* pack = MidYearDiscountPackData::offered(offer_);
    const CashShopInfo* product = pack ? MidYearDiscountPackData::product(*pack) : nullptr;
    if (!product) return object().setActive(false);
    const bool sold = data.isBought(offer_) == 1;
    for (const engine::GameItemConf& good : pack->rewardList)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    PriceText_->setText(product->GetPriceStr());
    buy_->setActive(!sold);
    soldOut_->setActive(sold);
    if (!sold) SessionManager::Instance().OnViewOffer(product->PayID);
}

void MidYearOfferControl::OnStepBtnClick() {
    const MidYearDiscountPackConf* pack = MidYearDiscountPackData::offered(offer_);
    const CashShopInfo* product = pack ? MidYearDiscountPackData::product(*pack) : nullptr;
    if (product) Purchaser::Instance().BuyProduct(product->PayID);
}

}  // namespace game
