// How much easier a level gets for a player who keeps losing it. After some failures it has fewer colours,
// more so with each further one, until a round is complete; then it is as it was, for a while.
#pragma once

namespace engine {

// How a level gets easier after failures.
struct ColorRepeatRule {
    int startCount = 0;  // failures of the level before it begins
    int decayValue = 0;  // points for each application
    int maxPerDay = 0;   // applications
    int step = 0;        // failures from one application to the next
};

struct LevelProtection {
    int percent = 0;     // LevelRun::fewerColors: a colour fewer for each JewelPool::pointPerColor
    int round = 0;       // that are complete
    int sinceStart = 0;  // failures in this one
};

// Plain rule: replays the failures one by one.
LevelProtection protectionAfter(int failures, const ColorRepeatRule& rule);

}  // namespace engine
