#include <algorithm>

#include "engine/core/goods_type.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/config/shop_tables.h"
#include "platform/base/text.h"
#include "platform/services/device.h"
#include "tables/CashShop_generated.h"
#include "tables/FailShop_generated.h"
#include "tables/GoldShop_generated.h"

namespace game {

using engine::tableAwards;
using engine::tableText;

int CashShopInfo::coinCount() const {
    int coins = 0;
    for (const engine::GoodsItem& award : awards)
        if (award.type() == engine::GameEnum::GoodsType::gold) coins += award.count;
    return coins;
}

std::string CashShopInfo::priceText() const { return platform::format("${0}", platform::numberText(price)); }

void CashShopTable::load(const engine::TableFile& file) {
    rows_ = keyedRows(file.rows<CashShopListFlatBuf>([](const CashShopFlatBuf& row) {
        return CashShopInfo{row.ID(), tableText(row.PayID()), tableText(row.Name()), row.Price(),
                            tableAwards(row, CashShopFlatBuf::VT_AWARD1ID, 8)};
    }),
                      &CashShopInfo::id);
    list_.clear(), packs_.clear(), singles_.clear();
    for (const auto& [id, info] : rows_) {
        list_.push_back(&info);
        if (info.awards.size() > 1) packs_.push_back(&info);
        if (info.awards.size() == 1) singles_.push_back(&info);
    }
}

const CashShopInfo* CashShopTable::byWord(std::string_view word) const {
    const auto found = std::ranges::find(list_, word, &CashShopInfo::word);
    return found == list_.end() ? nullptr : *found;
}

const CashShopInfo* CashShopTable::byPayId(std::string_view payId) const {
    const std::string prefix = platform::Device::shared().applicationId() + '.';
    return payId.starts_with(prefix) ? byWord(payId.substr(prefix.size())) : nullptr;
}

int GoldShopInfo::cost() const { return int(discount == 0 ? price : price * float(discount) / 100.0f); }

void GoldShopTable::load(const engine::TableFile& file) {
    rows_ = keyedRows(file.rows<GoldShopListFlatBuf>([](const GoldShopFlatBuf& row) {
        return GoldShopInfo{row.ID(), row.Price(), row.Discount(),
                            tableAwards(row, GoldShopFlatBuf::VT_AWARD1ID, 3)};
    }),
                      &GoldShopInfo::id);
}

void FailShopTable::load(const engine::TableFile& file) {
    offers_ = file.rows<FailShopListFlatBuf>([](const FailShopFlatBuf& row) {
        return FailShopInfo{int(row.Level()), row.Product(),
                            tableAwards(row, FailShopFlatBuf::VT_AWARD1ID, 8)};
    });
}

const FailShopInfo* FailShopTable::find(int curLevel, int index) const {
    const FailShopInfo* offer = rowAt(offers_, index);
    return offer && curLevel >= offer->startLevel ? offer : nullptr;
}

const FailShopInfo* FailShopTable::byProduct(int productID, int curLevel) const {
    const FailShopInfo* found = nullptr;
    for (const FailShopInfo& offer : offers_)
        if (offer.productID == productID && (!found || curLevel >= offer.startLevel)) found = &offer;
    return found;
}

}  // namespace game
