#include "game/events/discount_pack/discount_pack_window.h"

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/events/discount_pack/discount_pack_data.h"
#include "game/events/sales.h"
#include "game/live/event_period.h"
#include "game/live/features.h"
#include "game/online/play_counts.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DiscountPackWindow) {
    using C = DiscountPackWindow;
    c.field("goods", &C::goods_).field("timeText", &C::timeText_).field("cashText", &C::cashText_);
    c.operation("Buy", &C::buy);
}

void DiscountPackWindow::onCreate() {
    bought.add(*this, [this] {
        if (DiscountPackData::instance().isBought == 1) close();
    });
}

void DiscountPackWindow::close() { object().get<Popup>()->close(); }

void DiscountPackWindow::onStart() {
    constexpr float opened = 0.3f;  // seconds until the window stands
    const DiscountPackInfo* pack = DiscountPackData::instance().offered();
    if (!pack) return;
    Sales::noteSeen();
    for (const engine::GoodsItem& good : pack->awards)
        cloneAs<GoodsIcon>(Template("UI/Shop/PackGood"), goods_.get())
            .show(good, false, true, opened, good.id == int(engine::GameEnum::GoodsType::gold));
    const CashShopInfo* product = DiscountPackData::product(*pack);
    if (!product) return;
    cashText_->setText(product->priceText());
    PlayCounts::instance().noteOffer(product->word);
}

void DiscountPackWindow::onUpdate() {
    const int left = Features::instance().secondsLeft(engine::GameEnum::Feature::discountGiftPack);
    if (std::exchange(shownSecond_, left) == left) return;
    if (left == EventPeriod::over) return close();
    timeText_->setText(timeAsText(left));
}

void DiscountPackWindow::buy() {
    const DiscountPackInfo* pack = DiscountPackData::instance().offered();
    const CashShopInfo* product = pack ? DiscountPackData::product(*pack) : nullptr;
    if (product) Purchaser::instance().buyProduct(product->word);
}

}  // namespace game
