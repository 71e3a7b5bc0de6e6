// The pack that is there for whoever runs out of moves (game/FailShop.tsv): the first one once a day, the
// dearer one after it.
#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/game_watcher.h"
#include "game/shop/board_offer.h"
#include "game/shop/products.h"
#include "game/shop/purchaser.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"

namespace game {

namespace {

constexpr std::string_view firstPack = "failpack";
engine::Stored<std::string> FailPack1BuyDay{"FailPack1BuyDay"};  // seconds since 1970

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
int64_t now() { return Clock::shared().utc().unixMilliseconds() / 1000; }

bool hadFirstPack() {
    constexpr int64_t day = 86400;
    const auto last = parseInt(FailPack1BuyDay.get());
    return GameWatcher::failPackBuyCount > 0 || (last && *last / day == now() / day);
}

// Also when the level is long over: then the moves are goods to keep.
bool givePack(const CashShopInfo& product) {
    const FailShopConf* pack =
        ConfigManager::Instance().failShopConfMan.GetByProduct(product.ID, player().openedLevel);
    if (!pack) return false;
    ++GameWatcher::failPackBuyCount;
    GiftControl::Give({.goods = BoardOffer::withMoves(product.PayID, pack->rewardList),
                       .source = engine::GameEnum::OutputType::failShop});
    return true;
}
const ProductGrant packs[] = {{firstPack, &givePack}, {"failpack1", &givePack}};

void buyPack(const std::string& product) {
    Purchaser::Instance().BuyProduct(product);
    if (product == firstPack) FailPack1BuyDay = std::to_string(now());
}

const BoardOffer offer(BoardOffer::failShop, []() -> std::optional<BoardOffer::Card> {
    const ConfigManager& tables = ConfigManager::Instance();
    if (!SwitchRuntimeMan::Instance().IsOpen(engine::GameEnum::switchType::FailShop)) return {};
    const FailShopConf* pack = tables.failShopConfMan.GetInfo(player().openedLevel, hadFirstPack());
    const CashShopInfo* product = pack ? tables.cashShopConfMan.GetInfo(pack->productID) : nullptr;
    if (!product) return {};
    return BoardOffer::Card{"", pack->rewardList, product->GetPriceStr(), product->PayID, buyPack};
});

}  // namespace

}  // namespace game
