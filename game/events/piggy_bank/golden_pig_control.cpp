#include "game/events/piggy_bank/golden_pig_control.h"

#include "game/config/config_manager.h"
#include "game/events/piggy_bank/gold_pig_data.h"
#include "game/shop/purchaser.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(GoldenPigControl) {
    using C = GoldenPigControl;
    c.field("curCoinText", &C::curCoinText_).field("maxCoinText", &C::maxCoinText_);
    c.field("canBuyCoinText", &C::canBuyCoinText_).field("canBuyMark", &C::canBuyMark_);
    c.field("tipText", &C::tipText_).field("PriceText", &C::PriceText_);
    c.field("Bar", &C::Bar_).field("BarText", &C::BarText_);
    c.field("WinAni", &C::WinAni_).field("gray", &C::gray_);
    c.operation("BuyClick", &C::BuyClick);
}

const engine::EventTable<GoldenPigControl> GoldenPigControl::events = {
    {"EVENT_PRODUCT_BOUGHT",
     [](GoldenPigControl& window, const engine::Payload& p) {
         if (p[0].asText() == GoldPigData::product) window.start(window.CloseWinWitAni());
     }},
};

void GoldenPigControl::onStart() {
    GoldPigData& bank = GoldPigData::Instance();
    const GoldPigCoinConfMan& table = GoldPigCoinConfMan::Instance();
    bank.justRightFull = false;
    curCoinText_->setText(std::to_string(bank.curCoin));
    maxCoinText_->setText(std::to_string(table.GoldenPigCoinMax));
    canBuyCoinText_->setText(std::to_string(table.GoldenPigCoinCanBuy));
    const Vec2 mark{bank.share(table.GoldenPigCoinCanBuy), 0.5f};
    canBuyMark_->rect()->setAnchors(mark, mark);
    gray_->setActive(!bank.canBuy());
    tipText_->setText(bank.IsFull() ? "IDS_COMMON_PIGGN_BANK_WIN_3" : "IDS_COMMON_PIGGN_BANK_WIN_2");
    const float share = bank.share(bank.curCoin);
    Bar_->setValue(share);
    BarText_->setText(concat(int(share * 100), "%"));
    if (const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByWord(GoldPigData::product))
        PriceText_->setText(row->GetPriceStr());
}

void GoldenPigControl::BuyClick() {
    if (GoldPigData::Instance().canBuy())
        Purchaser::Instance().BuyProduct(GoldPigData::product);
    else
        WinAni_->play("GoldenPigAni");
}

Sequence GoldenPigControl::CloseWinWitAni() {
    WinAni_->play("GoldenPigClose");
    co_await seconds(WinAni_->length("GoldenPigClose"));
    object().get<Popup>()->Close();
}

}  // namespace game
