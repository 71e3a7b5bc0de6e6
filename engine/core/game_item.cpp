#include "engine/core/game_item.h"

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
    return {int(GoodsType::gold), random.range(randomItem.num / 10000, randomItem.num % 10000), 0};
}

void GoodsItem::addTo(std::vector<GoodsItem>& gameItemList, const GoodsItem& gameItemInfo, Random& random) {
    const GoodsItem item = withFixedCoins(gameItemInfo, random);
    bool merged = false;
    for (GoodsItem& entry : gameItemList) {
        if (entry.id != item.id) continue;
        if (entry.num > 0 && item.num > 0) entry.num += item.num, merged = true;
        if (entry.minute > 0 && item.minute > 0) entry.minute += item.minute, merged = true;
    }
    if (!merged) gameItemList.push_back(item);
}

void GoodsItem::addTo(std::vector<GoodsItem>& desItemList, const std::vector<GoodsItem>& resItemList,
                      Random& random) {
    for (const GoodsItem& item : resItemList) addTo(desItemList, item, random);
}

GoodsItem GameItem::parse(std::string_view s) {
    GoodsItem item;
    if (s.empty()) return item;
    int* const fields[] = {&item.id, &item.num, &item.minute};
    const auto parts = platform::split(s, '#');
    for (size_t i = 0; i < std::min(parts.size(), std::size(fields)); ++i) {
        const auto value = platform::parseInt(platform::trim(parts[i]));
        if (!value || *value != int(*value)) {
            platform::logError("No good: \"", s, '"');
            return {};
        }
        *fields[i] = int(*value);
    }
    return item;
}

}  // namespace engine
