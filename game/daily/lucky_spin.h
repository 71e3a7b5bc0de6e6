// The lucky wheel: a free turn a day, and more for videos, with a pause after each. What a turn brings is
// drawn, credited and counted in one frame; the window (lucky_spin_window.h) then turns to it and shows
// it.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"

namespace game::LuckySpin {

int turnsADay();                            // 12, or 6 in a test with players
inline constexpr int turnsForDayAward = 6;  // the 6th and the 12th turn bring more, without turning

enum class Next { free, video, loading, pause, tomorrow };
Next next();
bool canTurn();
double pause();  // seconds until the next turn
int turns();     // made today

struct Turn {
    int sector = 0;  // 1 to 8; 0 for the award of the day
    std::vector<engine::GoodsItem> goods;
};
Turn take();

// Some levels of the map carry a prize of the wheel, for which it turns once more.
bool hasLevelAward(int level);  // and it wasn't taken
Turn takeLevelAward(int level);

// On some of the occasions on which the map could open the window by itself.
bool opensByItself();

}  // namespace game::LuckySpin
