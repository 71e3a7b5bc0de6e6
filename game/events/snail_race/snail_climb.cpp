#include "game/events/snail_race/snail_climb.h"

#include "game/events/snail_race/snail_race_table.h"

namespace game::SnailClimb {

bool isSafe(const SnailRaceInfo& race, SnailState snail) {
    const SnailRaceFloorInfo* floor = race.floorAhead(snail.floorIndex);
    return !floor || floor->minCount == snail.floorIndex;
}

SnailState won(const SnailRaceInfo& race, SnailState snail) {
    if (snail.floorIndex < race.maxCount) ++snail.floorIndex;
    return snail;
}

SnailState lost(const SnailRaceInfo& race, SnailState snail) {
    if (isSafe(race, snail)) return snail;
    if (snail.balloonCount > 1) return {snail.balloonCount - 1, snail.floorIndex};
    return {SnailState::balloons, race.floorAhead(snail.floorIndex)->minCount};
}

std::vector<Act> replay(const SnailRaceInfo& race, SnailState before, SnailState now) {
    std::vector<Act> acts;
    const bool fell = now.floorIndex < before.floorIndex || now.balloonCount > before.balloonCount;
    if (fell || now.balloonCount < before.balloonCount)
        acts.push_back({Act::balloons, fell ? 0 : now.balloonCount});
    if (now.floorIndex != before.floorIndex) acts.push_back({Act::move, now.floorIndex});
    if (fell) acts.push_back({Act::balloons, now.balloonCount});
    for (const SnailRaceFloorInfo& floor : race.floors)
        if (before.floorIndex < floor.maxCount && floor.maxCount <= now.floorIndex)
            acts.push_back({Act::openChest, floor.platformIndex});
    return acts;
}

}  // namespace game::SnailClimb
