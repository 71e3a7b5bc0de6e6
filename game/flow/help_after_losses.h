// How much easier a level gets for a player who keeps losing it. After some failures it has fewer colours,
// more so with each further one, until a round is complete; then it is as it was, for a while.
#pragma once

namespace game {

struct LevelProtectionRule;

struct LevelProtection {
    int percent = 0;     // LevelRun::fewerColors: a colour fewer for each JewelPool::pointPerColor
    int round = 0;       // that are complete
    int sinceStart = 0;  // failures in this one
};

// Plain rule: replays the failures one by one.
LevelProtection protectionAfter(int failures, const LevelProtectionRule& rule);

// Gives the level that begins what its player has earned by losing, before it is dealt.
void helpAfterLosses();

}  // namespace game
