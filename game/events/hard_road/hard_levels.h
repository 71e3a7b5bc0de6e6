// What the player has done on the roads of hard levels: three levels in their order, then a box. The levels
// aren't those of the map: they open nothing there and have stars of their own. HardLevelWindow shows it all.
#pragma once

#include <string>

#include "engine/core/message.h"
#include "game/config/hard_level_table.h"

namespace game {
inline const engine::Message<> hardLevelsChanged;  // one was won, or chosen
}

namespace game::HardLevels {

const HardLevelInfo* roadOf(int level);  // none for all other levels
bool isOpen(const HardLevelInfo& road);
int stars(int level);
std::string nameOf(int level);               // "2-1"; empty for all others
int passed(const HardLevelInfo& road);       // levels
bool isBoxTaken(const HardLevelInfo& road);  // its box was taken

void win(int level, int stars);
// The road of a level that was won for the first time since this was asked last.
const HardLevelInfo* justWon();
bool takeBox(const HardLevelInfo& road);  // once

}  // namespace game::HardLevels
