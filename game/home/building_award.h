// The awards of the map's buildings, each known by the level that finishes its building. Some are a small
// game or a gold level, and the player's once that is won: which one he is after is remembered here until
// then.
#pragma once

#include <string>

#include "engine/core/message.h"
#include "engine/core/singleton.h"

namespace game {

inline const engine::Message<int> buildingAwardClaimed;

struct BuildingAward : engine::Singleton<BuildingAward> {
    int inPlay = -1;  // none; a level that goes on after the program had ended brings it along

    // The award in play is the player's.
    void claim() const;

    static bool isTaken(int award);
    static constexpr std::string_view stored = "_ConstructAwardIsGet";  // behind each award's number
    static std::string keyOf(int award);  // of the stored setting, 1 for one that was taken
};

}  // namespace game
