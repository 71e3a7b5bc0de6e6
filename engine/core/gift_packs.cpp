#include "engine/core/gift_packs.h"

#include "platform/base/log.h"

namespace engine {

std::vector<GameItemConf> GiftPacks::open(const std::vector<GameItemConf>& goods) const {
    std::vector<GameItemConf> opened;
    for (const GameItemConf& good : goods) {
        if (!good.IsGiftPack()) {
            opened.push_back(good);
            continue;
        }
        const std::vector<GameItemConf>* items = itemsOf(good.id);
        if (!items) platform::logError("There is no pack ", good.id);
        const int packs = good.num == 0 && good.minute > 0 ? 1 : good.num;
        std::vector<GameItemConf> content;
        for (int i = 0; items && i < packs; ++i) GameItemConf::MergeGameItemConf(content, *items);
        opened.insert(opened.end(), content.begin(), content.end());
    }
    return opened;
}

}  // namespace engine
