// How much easier a level gets for a player who keeps losing it. After some failures it has fewer colours,
// more so with each further one, until a round is complete; then it is as it was, for a while.
#pragma once

namespace engine {

struct ColorRepeatRule;

struct LevelProtection {
    int percent = 0;     // LevelRun::fewerColors: a colour fewer for each JewelPool::pointPerColor
    int round = 0;       // that are complete
    int sinceStart = 0;  // failures in this one
};

// Plain rule: replays the failures one by one.
LevelProtection protectionAfter(int failures, const ColorRepeatRule& rule);

}  // namespace engine
