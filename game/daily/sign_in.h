// The daily sign-in: a reward a day, round and round over seven days, and gifts for the 8th, 15th, 22nd and
// 30th day of a month of sign-ins. A missed day neither skips nor resets anything. Its window is
// daily_rewards_window.h.
#pragma once

#include <array>
#include <vector>

#include "engine/core/goods_item.h"

namespace game {

namespace SignIn {

inline constexpr int days = 7;
bool canTake();  // today's reward
int day();       // whose reward is due, or was taken today: 1 to 7
// Notes that today's reward is taken and answers all goods of the day. Whoever calls it gives them.
std::vector<engine::GoodsItem> take();

}  // namespace SignIn

namespace SignIn30 {

inline constexpr std::array giftDays{8, 15, 22, 30};
int daysSignedIn();  // sign-ins of this month, 0 to 30
bool isGiftClaimed(int day);
// One more; answers the gift that it brings, if any. A month ends when all its gifts are taken.
std::vector<engine::GoodsItem> signIn();

}  // namespace SignIn30

}  // namespace game
