// The rules of the snail race: what a won and a lost level do to the snail, and what its window plays to get
// from one moment to a later one. Plain functions of a race and of where the snail is.
#pragma once

#include <vector>

namespace game {

struct SnailRaceInfo;

struct SnailState {
    static constexpr int balloons = 3;
    int balloonCount = balloons;
    int floorIndex = 0;  // its step
    bool operator==(const SnailState&) const = default;
};

namespace SnailClimb {

// It stands on a platform, on the ground or at the top: a lost level costs nothing.
bool isSafe(const SnailRaceInfo& race, SnailState snail);
SnailState won(const SnailRaceInfo& race, SnailState snail);
// A balloon goes; the last one takes it back to its platform, where it gets new ones.
SnailState lost(const SnailRaceInfo& race, SnailState snail);

struct Act {
    enum What { balloons, move, openChest } what;
    int to;  // so many balloons, this step, the chest of this platform
    bool operator==(const Act&) const = default;
};
std::vector<Act> replay(const SnailRaceInfo& race, SnailState before, SnailState now);

}  // namespace SnailClimb

}  // namespace game
