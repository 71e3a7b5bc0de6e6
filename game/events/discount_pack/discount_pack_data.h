// The discount pack: on some days a pack of goods is offered for money, once. Which one it is depends on how
// far the player has come (game/DiscountGiftPack.tsv); at the next one's level it is there at once.
#pragma once

#include "engine/core/goods_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

struct CashShopInfo;

struct DiscountPackInfo {
    int startLevel;
    int productID;  // in the cash shop
    std::vector<engine::GoodsItem> awards;
};

class DiscountPackData : public engine::Singleton<DiscountPackData> {
  public:
    engine::Stored<int> isBought{"discountgiftpack_buyflag"};
    engine::Stored<int> lastOpenLevel{"discountgiftpack_lastOpenLevel", -1};  // of the pack that is offered

    const DiscountPackInfo* offered() const;  // none below the first one's level
    static const CashShopInfo* product(const DiscountPackInfo& pack);

    bool hasNext() const;  // the player has come to another one
    void reset();          // to that one
};

}  // namespace game
