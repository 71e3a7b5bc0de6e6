// The heads and frames that players wear, the plain ones first: for the profile, and for rivals that the game
// makes up.
#pragma once

#include <array>

#include "engine/core/game_enum.h"
#include "engine/core/goods_type.h"
#include "platform/base/random.h"

namespace game::PlayerLooks {

using enum engine::GameEnum::GoodsType;

inline constexpr std::array heads{headIcon1, headIcon2, headIcon3, headIcon4, headIcon5,
                                  headIcon6, headIcon7, headIcon8, headIcon9,
                                  seasonHead1, seasonHead2, seasonHead3, seasonHead4};
inline constexpr std::array frames{headFrame1, seasonHeadFrame1, headFrame2,
                                   headFrame3, headFrame4,       headFrame5};

// As a good's number.
template <size_t count>
int anyOf(const std::array<engine::GameEnum::GoodsType, count>& looks, platform::Random& random) {
    return int(looks[size_t(random.range(0, int(count)))]);
}

}  // namespace game::PlayerLooks
