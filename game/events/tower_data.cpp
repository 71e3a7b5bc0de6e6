#include "game/events/tower_data.h"

#include "game/events/activity_data.h"
#include "game/events/live_event.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::levelDifficulty;
using platform::parseInt;

namespace {

std::optional<int64_t> valueAt(std::string_view table, int floor, int place) {
    for (const std::string_view part : platform::split(table, '|')) {
        const size_t colon = part.find(':');
        if (colon == part.npos || parseInt(part.substr(0, colon)) != floor) continue;
        const std::string_view places = part.substr(colon + 1);
        const std::vector<std::string_view> numbers = platform::split(places, ',');
        for (size_t i = 0; i + 1 < numbers.size(); i += 2)
            if (parseInt(numbers[i]) == place) return parseInt(numbers[i + 1]);
    }
    return std::nullopt;
}

void beginAnew() { ActivityData::Instance().towerData.Reset(); }

const LiveEvent tower(LiveEvent::switchType::tower, {.newPeriod = beginAnew, .wiped = beginAnew});

}  // namespace

void TowerData::Reset() {
    for (engine::Stored<int>* place : {&curTowerIndex, &curFloorIndex, &curLevelIndex, &IsQuitInLevel})
        place->reset();
    for (engine::Stored<std::string>* table : {&floorIdDict, &floorDiffDict}) table->reset();
}

levelDifficulty TowerData::GetLevelDifficult() const {
    const auto value = valueAt(floorDiffDict.get(), curFloorIndex, curLevelIndex);
    return value == 1 ? levelDifficulty::normal : value == 2 ? levelDifficulty::hard : levelDifficulty::easy;
}

int TowerData::GetFloorLevelCount(int floor) const {
    int count = 0;
    while (valueAt(floorIdDict.get(), floor, count + 1)) ++count;
    return count;
}

int TowerData::GetTowerLevelIdForLog() const {
    int place = curLevelIndex;
    for (int floor = 1; floor < curFloorIndex; ++floor) place += GetFloorLevelCount(floor);
    return 20000 + 100 * curTowerIndex + place;
}

void TowerData::FinishLevel(int levelId) {
    if (isCurrent(levelId)) curLevelIndex += 1;
}

void TowerData::ResetCurFloor(int levelId) {
    if (isCurrent(levelId)) curLevelIndex = 1;
}

bool TowerData::isCurrent(int levelId) const {
    return valueAt(floorIdDict.get(), curFloorIndex, curLevelIndex) == levelId;
}

}  // namespace game
