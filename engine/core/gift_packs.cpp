#include "engine/core/gift_packs.h"

#include <algorithm>
#include <limits>

#include "platform/base/log.h"

namespace engine {

namespace {

// How many packs there are may come from elsewhere.
int times(int number, int packs) {
    return int(std::min<int64_t>(int64_t(number) * std::max(packs, 1), std::numeric_limits<int>::max()));
}

}  // namespace

std::vector<GoodsItem> GiftPacks::open(const std::vector<GoodsItem>& goods) const {
    std::vector<GoodsItem> opened;
    for (const GoodsItem& good : goods) {
        if (!good.isGiftPack()) {
            opened.push_back(good);
            continue;
        }
        const std::vector<GoodsItem>* items = itemsOf(good.id);
        if (!items) platform::logError("There is no pack ", good.id);
        if (!items || (good.num <= 0 && good.minute <= 0)) continue;
        std::vector<GoodsItem> content;
        GoodsItem::addTo(content, *items);
        for (const GoodsItem& item : content)
            opened.push_back({item.id, times(item.num, good.num), times(item.minute, good.num)});
    }
    return opened;
}

}  // namespace engine
