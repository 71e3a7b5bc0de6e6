#include "game/shop/products.h"

#include <algorithm>

#include "engine/core/configure.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"

namespace game {

using engine::GameEnum::OutputType;
using engine::GameEnum::propsType;

namespace {

std::vector<const ProductGrant*>& grants() {
    static std::vector<const ProductGrant*> all;
    return all;
}

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
const CashShopConfMan& table() { return ConfigManager::Instance().cashShopConfMan; }

void show(std::vector<engine::GameItemConf> goods, std::string_view title) {
    GiftControl::Give({.goods = std::move(goods),
                       .source = OutputType::cashShop,
                       .title = std::string(title.empty() ? "IDS_MSGBOX_TITLE_8" : title)});
}

// Coins, and packs of several goods, of which each is sold once.
bool giveAwards(const CashShopInfo& row) {
    player().firstPay = 1;
    if (row.awardInfo.size() > 1) {
        engine::Configure& bought = engine::Configure::Instance();
        bought.alreadyBuyId = concat(bought.alreadyBuyId.get(), ":", row.ID);
    }
    show(row.awardInfo, row.Name);
    return true;
}

const ProductGrant own[] = {
    {"1life",
     [](const CashShopInfo&) {
         show({{int(propsType::pointLife), 5}}, "");
         return true;
     }},
    {"2life",
     [](const CashShopInfo&) {
         show({{int(propsType::timeLife), 0, Products::minutesOfLives}}, "");
         return true;
     }},
    {"0coins",
     [](const CashShopInfo&) {
         if (player().removeAd == 0) player().SaveRemoveAd();
         return true;
     }},
};

ProductGrant::Give grantOf(const CashShopInfo& row) {
    if (!row.awardInfo.empty()) return &giveAwards;
    const auto grant = std::ranges::find(grants(), row.PayID, &ProductGrant::word);
    return grant == grants().end() ? nullptr : (*grant)->give;
}

}  // namespace

ProductGrant::ProductGrant(std::string_view itsWord, Give itsGive) : word(itsWord), give(itsGive) {
    grants().push_back(this);
}

std::vector<std::string> Products::words() {
    std::vector<std::string> words;
    for (const CashShopInfo* row : table().list())
        if (grantOf(*row)) words.push_back(row->PayID);
    return words;
}

bool Products::isSold(std::string_view word) {
    const CashShopInfo* row = table().GetByWord(word);
    return row && grantOf(*row);
}

bool Products::give(std::string_view word) {
    const CashShopInfo* row = table().GetByWord(word);
    const ProductGrant::Give give = row ? grantOf(*row) : nullptr;
    return give && give(*row);
}

}  // namespace game
