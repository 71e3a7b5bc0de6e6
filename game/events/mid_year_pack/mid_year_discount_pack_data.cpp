#include "game/events/mid_year_pack/mid_year_discount_pack_data.h"

#include <algorithm>

#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/sales.h"
#include "game/home/gift_control.h"
#include "game/live/live_event.h"
#include "game/shop/products.h"
#include "tables/MidYearDiscountPack_generated.h"

namespace game {

namespace {

constexpr int productsOf[MidYearDiscountPackData::offers][2] = {{34, 45}, {35, 46}};

MidYearDiscountPackData& data() { return MidYearDiscountPackData::Instance(); }

const std::vector<MidYearDiscountPackConf>& packs() {
    static const auto table =
        engine::TableFile::read("GameData/MidYearDiscountPack.data")
            .rows<MidYearDiscountPackListFlatBuf>([](const MidYearDiscountPackFlatBuf& row) {
                return MidYearDiscountPackConf{
                    int(row.Level()), row.Product(),
                    engine::tableAwards(row, MidYearDiscountPackFlatBuf::VT_AWARD1ID, 9)};
            });
    return table;
}

bool isOf(int product, int offer) { return std::ranges::count(productsOf[offer], product) > 0; }

// What its row says, also when the order is late and another row is offered by now.
bool give(const CashShopInfo& row) {
    const auto pack = std::ranges::find(packs(), row.ID, &MidYearDiscountPackConf::productID);
    if (pack == packs().end()) return false;
    data().isBought(isOf(row.ID, 0) ? 0 : 1) = 1;
    GiftControl::Give({.window = rewardChest,
                       .goods = pack->rewardList,
                       .source = engine::GameEnum::OutputType::midYearDiscountPack,
                       .title = "IDS_MID_YEAR_PACK_1"});
    return true;
}

const ProductGrant grants[] = {{"midyeardiscountpack1", give},
                               {"midyeardiscountpack2", give},
                               {"generalpack10", give},
                               {"generalpack11", give}};

const LiveEvent event(LiveEvent::switchType::midYearDiscountPack,
                      {.window = "UI/Events/MidYearDiscountPack",
                       .picture = "midYearPack",
                       .opensItself = LiveEvent::atFirstLevel<LiveEvent::switchType::midYearDiscountPack>,
                       .complete = [] { return !data().hasOffer(); },
                       .allowed = Sales::areOn,
                       .newPeriod = [] { data().Reset(); },
                       .used = [] { return data().IsBought1 + data().IsBought2 > 0; },
                       .wiped = [] { data().Reset(); }});

}  // namespace

const MidYearDiscountPackConf* MidYearDiscountPackData::offered(int offer) {
    const int level = engine::VavaraZodadaData::Instance().openedLevel;
    const auto pack = std::ranges::find_if(packs(), [&](const MidYearDiscountPackConf& row) {
        return row.startLevel <= level && isOf(row.productID, offer);
    });
    return pack == packs().end() ? nullptr : &*pack;
}

const CashShopInfo* MidYearDiscountPackData::product(const MidYearDiscountPackConf& pack) {
    return ConfigManager::Instance().cashShopConfMan.GetInfo(pack.productID);
}

bool MidYearDiscountPackData::sells(std::string_view word) {
    return std::ranges::any_of(packs(), [word](const MidYearDiscountPackConf& pack) {
        const CashShopInfo* row = product(pack);
        return row && row->PayID == word;
    });
}

bool MidYearDiscountPackData::hasOffer() {
    for (int offer = 0; offer < offers; ++offer)
        if (isBought(offer) == 0 && offered(offer)) return true;
    return false;
}

void MidYearDiscountPackData::Reset() { IsBought1 = 0, IsBought2 = 0; }

}  // namespace game
