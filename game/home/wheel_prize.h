// The prizes of the lucky wheel that levels of the map carry (game/daily/lucky_spin.h): which were taken.
// That is kept in the cloud, too.
#pragma once

#include <string_view>

namespace game::WheelPrize {

inline constexpr std::string_view stored = "levelaward_";  // before each level's number

bool isTaken(int level);
void setTaken(int level, bool taken);

}  // namespace game::WheelPrize
