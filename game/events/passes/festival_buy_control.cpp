#include "game/events/passes/festival_buy_control.h"

#include <algorithm>

#include "game/config/config_manager.h"
#include "game/events/passes/pass.h"
#include "game/live/live_event.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(FestivalBuyControl) {
    using C = FestivalBuyControl;
    c.field("title", &C::title_).field("picture", &C::picture_).field("goods", &C::goods_);
    c.field("now", &C::now_).field("nowText", &C::nowText_).field("priceText", &C::priceText_);
    c.operation("BuyClick", &C::BuyClick);
}

const engine::EventTable<FestivalBuyControl> FestivalBuyControl::events = {
    {"EVENT_PRODUCT_BOUGHT",
     [](FestivalBuyControl& window, const engine::Payload& p) {
         if (window.pass_ && p[0].asText() == window.pass_->kind.product)
             window.object().get<Popup>()->Close();
     }},
};

void FestivalBuyControl::Set(const Pass& pass) {
    pass_ = &pass;
    title_->setText(pass.title());
    if (const LiveEvent* event = LiveEvent::find(pass.kind.event))
        picture_->picture = Picture(event->record.picture);
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByWord(pass.kind.product);
    if (!row || !pass.info()) return;
    priceText_->setText(row->GetPriceStr());
    Pass::Goods all;
    for (const PassNodeInfo& node : pass.info()->nodeList)
        engine::GameItemConf::MergeGameItemConf(all, node.vipAwardInfo);
    for (const engine::GameItemConf& good : all)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    showAtOnce(int(std::ranges::count_if(pass.info()->nodeList, [&](const PassNodeInfo& node) {
        return node.needCount <= pass.itemCount();
    })));
}

void FestivalBuyControl::showAtOnce(int prizes) {
    nowText_->setText(concat("x", prizes));
    if (prizes > 0) return;
    LayoutRect& window = *object().rect();
    window.setSize(window.size() - Vec2{0, now_->rect()->height()});
    now_->setActive(false);
}

void FestivalBuyControl::BuyClick() {
    if (pass_) Purchaser::Instance().BuyProduct(pass_->kind.product);
}

}  // namespace game
