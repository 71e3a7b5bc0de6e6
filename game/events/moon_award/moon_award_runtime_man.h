// The moons: every new level brings one, and they open a ladder of rewards that the player takes one by one
// (content/tables/game/MoonWard.tsv).
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

struct MoonAwardInfo;

class MoonAwardRuntimeMan : public engine::Singleton<MoonAwardRuntimeMan> {
  public:
    engine::Stored<int> moonCount{"MoonGet", 0, {0, 1'000'000}};

    bool hasNewAward = false;  // a rung was reached, and its window has yet to tell

    void AddMoonGetNum(int moons);
    bool isReached(const MoonAwardInfo& award) const;
    bool GetMoonGetAward(int id) const;  // it was taken
    int AwardCountNotGet() const;        // that are reached, and wait
    bool hasAll() const;                 // nothing is left to take

    // Gives it, once.
    void take(const MoonAwardInfo& award);
    void wipe();
};

}  // namespace game
