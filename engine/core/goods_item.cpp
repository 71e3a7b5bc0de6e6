#include "engine/core/goods_item.h"

#include <limits>

#include "engine/core/goods_type.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace engine {

using GameEnum::GoodsType;
using platform::Random;

bool GoodsItem::isRandom() const { return type() == GoodsType::randomGold; }

GoodsItem GoodsItem::withFixedCoins(const GoodsItem& randomItem, Random& random) {
    if (!randomItem.isRandom()) return randomItem;
    return {int(GoodsType::gold), random.range(randomItem.count / 10000, randomItem.count % 10000), 0};
}

void GoodsItem::addTo(std::vector<GoodsItem>& goods, const GoodsItem& good, Random& random) {
    const GoodsItem item = withFixedCoins(good, random);
    bool merged = false;
    for (GoodsItem& entry : goods) {
        if (entry.id != item.id) continue;
        if (entry.count > 0 && item.count > 0) entry.count += item.count, merged = true;
        if (entry.minutes > 0 && item.minutes > 0) entry.minutes += item.minutes, merged = true;
    }
    if (!merged) goods.push_back(item);
}

void GoodsItem::addTo(std::vector<GoodsItem>& goods, const std::vector<GoodsItem>& added, Random& random) {
    for (const GoodsItem& item : added) addTo(goods, item, random);
}

}  // namespace engine
