#include "game/events/snail_race/snail_tower.h"

#include <algorithm>
#include <cmath>

#include "game/events/snail_race/snail_race_table.h"

namespace game::SnailTower {

namespace {

constexpr float groundY = -12900;
constexpr float flower = 500;  // that stands on the last platform, and the snail on it

float above(const SnailRaceInfo& race, int step) {
    if (step >= race.maxCount) return bottomOf(int(race.floors.size())) - groundY + flower;
    const SnailRaceFloorInfo* floor = race.floorAhead(step);
    if (!floor) return 0;
    const float share = float(step - floor->minCount) / float(floor->maxCount - floor->minCount);
    return bottomOf(floor->platformIndex) - groundY + height(floor->platformIndex) * share;
}

// The platform below the snail stays in sight as long as there is room, and so does the next one.
float contentAt(const SnailRaceInfo& race, int step) {
    constexpr float lower = 250, most = 760;  // than the snail at the top; above the platform
    const SnailRaceFloorInfo* floor = race.floorAhead(step);
    const float here = above(race, step);
    return middle - here - (floor ? lower - std::min(here - above(race, floor->minCount), most) : 0);
}

template <class At>
float between(At at, float step) {
    const int below = int(std::floor(step));
    return std::lerp(at(below), at(below + 1), step - float(below));
}

}  // namespace

float height(int platform) {
    constexpr int parts[platforms] = {2, 2, 2, 2, 4, 6, 6, 6, 6, 6, 8};
    constexpr float part = 532, overlap = 40;
    const int count = parts[std::clamp(platform, 0, platforms - 1)];
    return float(count) * part - float(count - 1) * overlap;
}

float bottomOf(int platform) {
    float y = groundY;
    for (int below = 0; below < platform; ++below) y += height(below);
    return y;
}

float snailY(const SnailRaceInfo& race, float step) {
    constexpr float sunk = 10;  // its foot into what it stands on
    return groundY - sunk + between([&](int at) { return above(race, at); }, step);
}

float contentY(const SnailRaceInfo& race, float step) {
    return between([&](int at) { return contentAt(race, at); }, step);
}

}  // namespace game::SnailTower
