#include "game/events/winning_streak_data.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/rozoza_dori_data.h"

namespace game {

using engine::GameEnum::propsType;

bool WinningStreakData::IsOpenWinningStreak() const {
    return FireBaseABVersion::GetABValue(FireBaseABVersion::WIN_STREAK) != 0 &&
           engine::VavaraZodadaData::Instance().openedLevel >=
               engine::Engine::Instance().engineConfig.GetInt("WinningStreakOpenLevel");
}

bool WinningStreakData::IsWinningStreakEffective() {
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    return player.isLoopLevel() || (!player.isTowerLevel() && RozozaDoriData::Instance().IsNewNormalLevel());
}

std::span<const propsType> WinningStreakData::GetAwardItems() const {
    static constexpr propsType awards[] = {propsType::linePre, propsType::preRocket,
                                           propsType::doubleMissilePre, propsType::windMillPre};
    const int streak = std::clamp(curWinningStreak.get(), 0, most);
    return std::span(awards).first(streak > 0 ? size_t(streak) + 1 : 0);
}

void WinningStreakData::AddWinningStreak() {
    if (IsOpenWinningStreak() && IsWinningStreakEffective()) curWinningStreak += 1;
}

void WinningStreakData::ResetWinningStreak() {
    if (IsOpenWinningStreak() && IsWinningStreakEffective()) curWinningStreak = 0;
}

}  // namespace game
