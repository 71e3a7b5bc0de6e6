// Where things are in the window of the snail race. Heights count from the middle of the tower, which is
// 27,000 high; `step` may lie between two steps, while the snail moves.
#pragma once

namespace game {

struct SnailRaceInfo;

namespace SnailTower {

constexpr int platforms = 11;
constexpr float middle = 13500;  // from the lower end of the view while that shows the whole ground

float height(int platform);    // of its part of the tower
float bottomOf(int platform);  // where that begins
float snailY(const SnailRaceInfo& race, float step);
float contentY(const SnailRaceInfo& race, float step);  // of the tower, for a view of the snail

}  // namespace SnailTower

}  // namespace game
