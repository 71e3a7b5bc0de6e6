#include "game/player/gift_packs.h"

#include <algorithm>
#include <limits>

#include "game/config/gift_pack_table.h"
#include "game/config/tables.h"
#include "platform/base/log.h"

namespace game::GiftPacks {

using engine::GoodsItem;

namespace {

// How many packs there are may come from elsewhere.
int times(int number, int packs) {
    return int(std::min<int64_t>(int64_t(number) * std::max(packs, 1), std::numeric_limits<int>::max()));
}

}  // namespace

std::vector<GoodsItem> contentOf(const GoodsItem& pack) {
    if (!pack.isGiftPack()) return {};
    const GiftPackInfo* info = Tables::instance().giftPackTable.find(pack.id);
    if (!info) platform::logError("There is no pack ", pack.id);
    if (!info || (pack.count <= 0 && pack.minutes <= 0)) return {};
    std::vector<GoodsItem> content = info->itemList;
    for (GoodsItem& item : content)
        if (!item.isRandom())
            item = {item.id, times(item.count, pack.count), times(item.minutes, pack.count)};
    return content;
}

std::vector<GoodsItem> open(const std::vector<GoodsItem>& goods) {
    std::vector<GoodsItem> opened;
    for (const GoodsItem& good : goods) {
        if (!good.isGiftPack()) {
            opened.push_back(GoodsItem::withFixedCoins(good));
            continue;
        }
        std::vector<GoodsItem> content;
        for (const GoodsItem& item : contentOf(good)) {
            GoodsItem drawn = GoodsItem::withFixedCoins(item);
            if (item.isRandom()) drawn.count = times(drawn.count, good.count);
            GoodsItem::addTo(content, drawn);
        }
        opened.insert(opened.end(), content.begin(), content.end());
    }
    return opened;
}

}  // namespace game::GiftPacks
