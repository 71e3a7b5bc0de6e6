#include "engine/core/game_item.h"

#include <limits>

#include "engine/core/props_type.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace engine {

using GameEnum::propsType;
using platform::Random;

GameItemConf GameItemConf::CreateRandomCoinItem(const GameItemConf& randomItem, Random& random) {
    if (randomItem.props() != propsType::randomGold) return randomItem;
    return {int(propsType::gold), random.range(randomItem.num / 10000, randomItem.num % 10000), 0};
}

void GameItemConf::MergeGameItemConf(std::vector<GameItemConf>& gameItemList,
                                     const GameItemConf& gameItemInfo, Random& random) {
    const GameItemConf item = CreateRandomCoinItem(gameItemInfo, random);
    bool merged = false;
    for (GameItemConf& entry : gameItemList) {
        if (entry.id != item.id) continue;
        if (entry.num > 0 && item.num > 0) entry.num += item.num, merged = true;
        if (entry.minute > 0 && item.minute > 0) entry.minute += item.minute, merged = true;
    }
    if (!merged) gameItemList.push_back(item);
}

void GameItemConf::MergeGameItemConf(std::vector<GameItemConf>& desItemList,
                                     const std::vector<GameItemConf>& resItemList, Random& random) {
    for (const GameItemConf& item : resItemList) MergeGameItemConf(desItemList, item, random);
}

GameItemConf GameItem::GetGameItem(std::string_view s) {
    GameItemConf item;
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
