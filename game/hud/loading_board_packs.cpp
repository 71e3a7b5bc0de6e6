#include "game/hud/loading_board_packs.h"

#include <algorithm>

#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/activity_data.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/loading_board.h"
#include "game/map/gift_control.h"
#include "game/shop/products.h"
#include "game/shop/purchaser.h"
#include "game/ui/item_icon_control.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"

namespace game {

DESCRIBE(LoadingBoardPacks) {
    using C = LoadingBoardPacks;
    c.field("goods", &C::goods_).field("good", &C::good_).field("MoneyText", &C::MoneyText_);
    c.operation("OnFailShopPackBuy", &C::OnFailShopPackBuy);
}

namespace {

constexpr std::string_view firstPack = "failpack";
engine::Stored<std::string> FailPack1BuyDay{"FailPack1BuyDay"};  // seconds since 1970

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
int64_t now() { return Clock::shared().utc().unixMilliseconds() / 1000; }

bool hadFirstPack() {
    constexpr int64_t day = 86400;
    const GameManagerSplit* level = GameManagerSplit::current.get();
    const auto last = parseInt(FailPack1BuyDay.get());
    return (level && level->failPackBuyCount > 0) || (last && *last / day == now() / day);
}

// Also when the level is long over: then the moves are goods to keep.
bool givePack(const CashShopInfo& product) {
    const FailShopConf* pack =
        ConfigManager::Instance().failShopConfMan.GetByProduct(product.ID, player().openedLevel);
    if (!pack) return false;
    if (GameManagerSplit* level = GameManagerSplit::current.get()) ++level->failPackBuyCount;
    if (auto* board = findComponent<LoadingBoard>()) board->goOn();
    GiftControl::Give({.goods = pack->rewardList, .source = engine::GameEnum::OutputType::failShop});
    return true;
}
const ProductGrant packs[] = {{firstPack, &givePack}, {"failpack1", &givePack}};

}  // namespace

LoadingBoardPacks::Offer LoadingBoardPacks::next() {
    const ConfigManager& tables = ConfigManager::Instance();
    if (!Store::current ||
        !ActivityData::Instance().switchRuntimeMan.IsOpen(engine::GameEnum::switchType::FailShop))
        return {};
    Offer offer{tables.failShopConfMan.GetInfo(player().openedLevel, hadFirstPack())};
    if (offer.pack) offer.product = tables.cashShopConfMan.GetInfo(offer.pack->productID);
    return offer.product ? offer : Offer();
}

void LoadingBoardPacks::onCreate() {
    offer_ = next();
    if (!offer_.product) return object().setActive(false);
    MoneyText_->setText(offer_.product->GetPriceStr());
    for (const engine::GameItemConf& good : offer_.pack->rewardList)
        clone(good_, goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void LoadingBoardPacks::OnFailShopPackBuy() {
    Purchaser::Instance().BuyProduct(offer_.product->PayID);
    if (offer_.product->PayID == firstPack) FailPack1BuyDay = std::to_string(now());
}

}  // namespace game
