#include "game/events/passes/season_buy_control.h"

#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/passes/pass.h"
#include "game/online/kw_account.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(SeasonBuyControl) {
    using C = SeasonBuyControl;
    c.field("goods", &C::goods_).field("head", &C::head_).field("priceText", &C::priceText_);
    c.operation("BuyClick", &C::BuyClick);
}

namespace {

const Pass& season() { return Pass::of(Pass::switchType::season); }

}  // namespace

const engine::EventTable<SeasonBuyControl> SeasonBuyControl::events = {
    {"EVENT_PRODUCT_BOUGHT",
     [](SeasonBuyControl& window, const engine::Payload& p) {
         if (p[0].asText() == season().kind.product) window.object().get<Popup>()->Close();
     }},
};

void SeasonBuyControl::onStart() {
    if (const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByWord(season().kind.product))
        priceText_->setText(row->GetPriceStr());
    using engine::GameEnum::propsType;
    head_->Set(propsType(int(Kw_Account::Instance().playerInfo.headIconID)), propsType::seasonHeadFrame1);
    const PassInfo* nodes = season().info();
    if (!nodes) return;
    for (const engine::GameItemConf& good : nodes->nodeList.front().vipAwardInfo)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void SeasonBuyControl::BuyClick() { Purchaser::Instance().BuyProduct(season().kind.product); }

}  // namespace game
