#include "game/events/winning_streak_data.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/goods_type.h"
#include "game/online/feature_values.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"

namespace game {

using engine::GameEnum::GoodsType;

bool WinningStreakData::isOpen() const {
    return FeatureValues::valueOf(FeatureValues::winStreak) != 0 &&
           Player::instance().openedLevel >=
               engine::Engine::instance().engineConfig.getInt("WinningStreakOpenLevel");
}

bool WinningStreakData::isLevelCounted() {
    const Player& player = Player::instance();
    return player.isCrownLevel() || (!player.isTowerLevel() && PlayerGoods::instance().isNewNormalLevel());
}

std::span<const GoodsType> WinningStreakData::awardGoods() const {
    static constexpr GoodsType awards[] = {GoodsType::linePre, GoodsType::preRocket,
                                           GoodsType::doubleMissilePre, GoodsType::windMillPre};
    const int streak = std::clamp(winsInARow.get(), 0, most);
    return std::span(awards).first(streak > 0 ? size_t(streak) + 1 : 0);
}

void WinningStreakData::countWin() {
    if (isOpen() && isLevelCounted()) winsInARow += 1;
}

void WinningStreakData::resetWinningStreak() {
    if (isOpen() && isLevelCounted()) winsInARow = 0;
}

}  // namespace game
