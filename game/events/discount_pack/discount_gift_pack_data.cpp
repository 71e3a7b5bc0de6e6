#include "game/events/discount_pack/discount_gift_pack_data.h"

#include <algorithm>

#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/sales.h"
#include "game/home/gift_control.h"
#include "game/live/event_period.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/shop/board_offer.h"
#include "game/shop/products.h"
#include "tables/DiscountGiftPack_generated.h"

namespace game {

namespace {

const std::vector<DiscountGiftPackConf>& packs() {
    static const auto table = engine::TableFile::read("GameData/DiscountGiftPack.data")
                                  .rows<DiscountGiftPackListFlatBuf>([](const DiscountGiftPackFlatBuf& row) {
                                      return DiscountGiftPackConf{
                                          int(row.Level()), row.Product(),
                                          engine::tableAwards(row, DiscountGiftPackFlatBuf::VT_AWARD1ID, 8)};
                                  });
    return table;
}

DiscountGiftPackData& data() { return DiscountGiftPackData::Instance(); }

int stepNow() {
    std::vector<int> levels;
    for (const DiscountGiftPackConf& pack : packs()) levels.push_back(pack.startLevel);
    return EventPeriod::stepOf(levels, engine::VavaraZodadaData::Instance().openedLevel).value_or(-1);
}

// Goods go by the product: an order may arrive when another pack is offered.
bool give(const CashShopInfo& row) {
    const auto pack = std::ranges::find(packs(), row.ID, &DiscountGiftPackConf::productID);
    if (pack == packs().end()) return false;
    if (pack->startLevel == data().lastOpenLevel) data().isBought = 1;
    GiftControl::Give({.window = rewardChest,
                       .goods = BoardOffer::withMoves(row.PayID, pack->rewardList),
                       .source = engine::GameEnum::OutputType::discountGiftPack,
                       .title = "IDS_DISCOUNT_PACK_1"});
    return true;
}

const ProductGrant grants[] = {
    {"discountgift", give}, {"discountgift1", give}, {"discountgift2", give}, {"discountgift3", give}};

const LiveEvent event(LiveEvent::switchType::discountGiftPack,
                      {.window = "UI/Events/LimitedTimeGift",
                       .picture = "gift",
                       .opensItself = LiveEvent::atFirstLevel<LiveEvent::switchType::discountGiftPack>,
                       .complete = [] { return data().isBought == 1 || !data().offered(); },
                       .allowed = Sales::areOn,
                       .newPeriod = [] { data().Reset(); },
                       .due = [] { return data().hasNext(); },
                       .wiped = [] { data().Reset(); }});

const BoardOffer onBoard(BoardOffer::discount, []() -> std::optional<BoardOffer::Card> {
    const bool open = SwitchRuntimeMan::Instance().IsOpen(event.event);
    const DiscountGiftPackConf* pack = open ? data().offered() : nullptr;
    const CashShopInfo* product = pack ? DiscountGiftPackData::product(*pack) : nullptr;
    if (!product) return {};
    return BoardOffer::Card{"gift", pack->rewardList, product->GetPriceStr(), product->PayID};
});

}  // namespace

const DiscountGiftPackConf* DiscountGiftPackData::offered() const {
    const auto pack = std::ranges::find(packs(), lastOpenLevel.get(), &DiscountGiftPackConf::startLevel);
    return pack == packs().end() ? nullptr : &*pack;
}

const CashShopInfo* DiscountGiftPackData::product(const DiscountGiftPackConf& pack) {
    return ConfigManager::Instance().cashShopConfMan.GetInfo(pack.productID);
}

bool DiscountGiftPackData::hasNext() const { return stepNow() != -1 && stepNow() != lastOpenLevel; }

void DiscountGiftPackData::Reset() {
    isBought = 0;
    lastOpenLevel = stepNow();
}

}  // namespace game
