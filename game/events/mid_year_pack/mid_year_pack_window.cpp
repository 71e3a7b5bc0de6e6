#include "game/events/mid_year_pack/mid_year_pack_window.h"

#include "engine/core/feature.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/events/mid_year_pack/mid_year_pack_data.h"
#include "game/events/sales.h"
#include "game/live/event_period.h"
#include "game/live/features.h"
#include "game/online/play_counts.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(MidYearPackWindow) {}

DESCRIBE(MidYearOffer) {
    using C = MidYearOffer;
    c.field("offer", &C::offer_).field("goods", &C::goods_).field("buy", &C::buy_);
    c.field("soldOut", &C::soldOut_).field("priceText", &C::priceText_);
    c.operation("Buy", &C::buy);
}

void MidYearPackWindow::onCreate() {
    bought.add(*this, [this](const std::string& product) {
        if (MidYearPackData::sells(product)) object().get<Popup>()->close();
    });
}

void MidYearPackWindow::onUpdate() {
    const Features& events = Features::instance();
    if (events.secondsLeft(engine::GameEnum::Feature::midYearDiscountPack) == EventPeriod::over)
        object().get<Popup>()->close();
}

void MidYearOffer::onStart() {
    MidYearPackData& data = MidYearPackData::instance();
    const MidYearPackInfo* pack = MidYearPackData::offered(offer_);
    const CashShopInfo* product = pack ? MidYearPackData::product(*pack) : nullptr;
    if (!product) return object().setActive(false);
    Sales::noteSeen();
    const bool sold = data.isBought(offer_) == 1;
    for (const engine::GoodsItem& good : pack->awards)
        cloneAs<GoodsIcon>(Template("UI/Shop/PackGood"), goods_.get()).show(good);
    priceText_->setText(product->priceText());
    buy_->setActive(!sold);
    soldOut_->setActive(sold);
    if (!sold) PlayCounts::instance().noteOffer(product->word);
}

void MidYearOffer::buy() {
    const MidYearPackInfo* pack = MidYearPackData::offered(offer_);
    const CashShopInfo* product = pack ? MidYearPackData::product(*pack) : nullptr;
    if (product) Purchaser::instance().buyProduct(product->word);
}

}  // namespace game
