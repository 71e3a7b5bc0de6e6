#include "game/events/passes/season_buy_window.h"

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/events/passes/pass.h"
#include "game/online/player_account.h"
#include "game/shop/purchaser.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(SeasonBuyWindow) {
    using C = SeasonBuyWindow;
    c.field("goods", &C::goods_).field("head", &C::head_).field("priceText", &C::priceText_);
    c.operation("Buy", &C::buy);
}

namespace {

const Pass& season() { return Pass::of(Pass::Feature::season); }

}  // namespace

void SeasonBuyWindow::onCreate() {
    bought.add(*this, [this](const std::string& product) {
        if (product == season().kind.product) object().get<Popup>()->close();
    });
}

void SeasonBuyWindow::onStart() {
    if (const CashShopInfo* row = Tables::instance().cashShopTable.byWord(season().kind.product))
        priceText_->setText(row->priceText());
    using engine::GameEnum::GoodsType;
    head_->setLook(GoodsType(int(PlayerAccount::instance().playerInfo.headIconID)),
                   GoodsType::seasonHeadFrame1);
    const PassInfo* nodes = season().info();
    if (!nodes) return;
    for (const engine::GoodsItem& good : nodes->nodes.front().vipAwards)
        cloneAs<GoodsIcon>(Template("UI/Shop/PackGood"), goods_.get()).show(good);
}

void SeasonBuyWindow::buy() { Purchaser::instance().buyProduct(season().kind.product); }

}  // namespace game
