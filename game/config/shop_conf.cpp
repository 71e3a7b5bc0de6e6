#include "game/config/shop_conf.h"

#include <algorithm>

#include "engine/core/props_type.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "platform/base/text.h"
#include "platform/services/device.h"
#include "tables/CashShop_generated.h"
#include "tables/FailShop_generated.h"
#include "tables/GoldShop_generated.h"

namespace game {

using engine::tableAwards;
using engine::tableText;

int CashShopInfo::GetCoin() const {
    int coins = 0;
    for (const engine::GameItemConf& award : awardInfo)
        if (award.props() == engine::GameEnum::propsType::gold) coins += award.num;
    return coins;
}

std::string CashShopInfo::GetPriceStr() const {
    return platform::format("${0}", platform::numberText(Price));
}

void CashShopConfMan::Load(const engine::TableFile& file) {
    dict = keyedRows(file.rows<CashShopListFlatBuf>([](const CashShopFlatBuf& row) {
        return CashShopInfo{row.ID(), tableText(row.PayID()), tableText(row.Name()), row.Price(),
                            tableAwards(row, CashShopFlatBuf::VT_AWARD1ID, 8)};
    }),
                     &CashShopInfo::ID);
    _list.clear(), _giftList.clear(), _itemList.clear();
    for (const auto& [id, info] : dict) {
        _list.push_back(&info);
        if (info.awardInfo.size() > 1) _giftList.push_back(&info);
        if (info.awardInfo.size() == 1) _itemList.push_back(&info);
    }
}

const CashShopInfo* CashShopConfMan::GetByWord(std::string_view word) const {
    const auto found = std::ranges::find(_list, word, &CashShopInfo::PayID);
    return found == _list.end() ? nullptr : *found;
}

const CashShopInfo* CashShopConfMan::GetByPayId(std::string_view payId) const {
    const std::string prefix = platform::Device::shared().applicationId() + '.';
    return payId.starts_with(prefix) ? GetByWord(payId.substr(prefix.size())) : nullptr;
}

int GoldShopConf::cost() const { return int(Discount == 0 ? Price : Price * float(Discount) / 100.0f); }

void GoldShopConfMan::Load(const engine::TableFile& file) {
    _dict = keyedRows(file.rows<GoldShopListFlatBuf>([](const GoldShopFlatBuf& row) {
        return GoldShopConf{row.ID(), row.Price(), row.Discount(),
                            tableAwards(row, GoldShopFlatBuf::VT_AWARD1ID, 3)};
    }),
                      &GoldShopConf::ID);
}

void FailShopConfMan::Load(const engine::TableFile& file) {
    failShopConfList = file.rows<FailShopListFlatBuf>([](const FailShopFlatBuf& row) {
        return FailShopConf{int(row.Level()), row.Product(),
                            tableAwards(row, FailShopFlatBuf::VT_AWARD1ID, 8)};
    });
}

const FailShopConf* FailShopConfMan::GetInfo(int curLevel, int index) const {
    const FailShopConf* offer = rowAt(failShopConfList, index);
    return offer && curLevel >= offer->startLevel ? offer : nullptr;
}

const FailShopConf* FailShopConfMan::GetByProduct(int productID, int curLevel) const {
    const FailShopConf* found = nullptr;
    for (const FailShopConf& offer : failShopConfList)
        if (offer.productID == productID && (!found || curLevel >= offer.startLevel)) found = &offer;
    return found;
}

}  // namespace game
