// What the turtle race and the King's Cup have in common: the game's server runs them and counts the levels
// that the player wins, one report for both.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/goods_item.h"

namespace platform {
class Object;
}

namespace game::ServerRaces {

using engine::GameEnum::Feature;

// One of their windows on the map; without a network the player is told so.
void open(std::string_view window);
// The window closes, and that of the next level that counts opens.
void play(platform::Object& window);

// What the player has won. Afterwards the race's window opens, for the next one.
void reward(Feature race, const std::vector<engine::GoodsItem>& goods, std::string_view title);

// By a notice of the device, when something ends that the player takes part in. It takes the place of the
// last one with the same title.
void remindOfEnd(std::string_view title, std::string_view text, int seconds);

// For testers: as many levels are won. With none it only asks how things stand.
void give(int levels);

}  // namespace game::ServerRaces
