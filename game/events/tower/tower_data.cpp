#include "game/events/tower/tower_data.h"

#include "engine/board/level_loader.h"
#include "engine/core/output_type.h"
#include "engine/level/level_save_data.h"
#include "game/events/tower/tower_conf.h"
#include "game/home/gift_control.h"
#include "game/hooks.h"
#include "game/player/user_data_handle.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::levelCategory;
using platform::parseInt;

namespace {

const Hooks::Fill logID(Hooks::towerLevelLogID, [] { return TowerData::Instance().GetTowerLevelIdForLog(); });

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

void giveChest(int floor) {
    GiftControl::Give({.window = rewardChest,
                       .goods = towerAward(floor),
                       .source = engine::GameEnum::OutputType::dragon,
                       .title = "IDS_TOWER_1"});
}

}  // namespace

void TowerData::Clear() {
    for (engine::Stored<int>* value :
         {&curTowerIndex, &curFloorIndex, &curLevelIndex, &curLevelMaxIndex, &gotAward, &IsQuitInLevel})
        value->reset();
    for (engine::Stored<std::string>* table : {&floorIdDict, &floorDiffDict}) table->reset();
    lastLevelIndex.reset();
    lostLevelIndex.reset();
    goesOn = false;
}

void TowerData::Reset(int openedLevel) {
    if (hasChest()) giveChest(curFloorIndex);
    // A level of the old tower can't be won any more.
    engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    if (save.HasSaveData && save.levelSaveData.levelCategory == levelCategory::tower) save.DeleteSaveFile();
    Clear();

    const TowerConfig* tower = TowerLevelConfMan::Instance().GetCurTowerConfig(openedLevel);
    if (!tower) return;
    curTowerIndex = tower->index;
    std::string ids, difficulties;
    std::vector<int> used;
    for (size_t floor = 1; floor <= tower->floors.size(); ++floor) {
        for (std::string* text : {&ids, &difficulties}) *text += platform::concat(floor, ":");
        const std::vector<TowerLevelInfo>& places = tower->floors[floor - 1];
        for (size_t place = 1; place <= places.size(); ++place) {
            const TowerLevelInfo& info = places[place - 1];
            const levelDifficulty difficulty = info.difficulty.GetDifficulty();
            used.push_back(info.GetLevelId(used));
            ids += platform::concat(place, ",", used.back(), ",");
            difficulties += platform::concat(place, ",", int(difficulty), ",");
        }
        for (std::string* text : {&ids, &difficulties}) *text += '|';
    }
    floorIdDict = ids;
    floorDiffDict = difficulties;
}

bool TowerData::canGoOn() const {
    return !IsLevelInfoLost() &&
           (IsFloorFinish() || engine::LevelLoader::LoadLevelConfig(GetLevelId(curLevelIndex)));
}

int TowerData::GetFloorCount() const {
    int count = 0;
    while (GetFloorLevelCount(count + 1) > 0) ++count;
    return count;
}

int TowerData::GetFloorLevelCount(int floor) const {
    int count = 0;
    while (valueAt(floorIdDict.get(), floor, count + 1)) ++count;
    return count;
}

int TowerData::GetLevelId(int place) const {
    return int(valueAt(floorIdDict.get(), curFloorIndex, place).value_or(0));
}

TowerData::levelDifficulty TowerData::GetLevelDifficult() const {
    const auto value = valueAt(floorDiffDict.get(), curFloorIndex, curLevelIndex);
    return value == 1 ? levelDifficulty::normal : value == 2 ? levelDifficulty::hard : levelDifficulty::easy;
}

int TowerData::GetTowerLevelIdForLog() const {
    int place = curLevelIndex;
    for (int floor = 1; floor < curFloorIndex; ++floor) place += GetFloorLevelCount(floor);
    return 20000 + 100 * curTowerIndex + place;
}

bool TowerData::IsFloorFinish() const {
    return !IsLevelInfoLost() && curLevelIndex > GetCurFloorLevelCount();
}

void TowerData::FinishLevel(int levelId) {
    if (GetLevelId(curLevelIndex) != levelId) return;
    lastLevelIndex = curLevelIndex;
    curLevelIndex += 1;
    curLevelMaxIndex = std::max(curLevelMaxIndex.get(), curLevelIndex.get());
}

void TowerData::ResetCurFloor(int levelId) {
    if (GetLevelId(curLevelIndex) != levelId) return;
    fall();
    goesOn = true;
}

void TowerData::fall() {
    lostLevelIndex = curLevelIndex;
    lastLevelIndex.reset();
    curLevelIndex = 1;
}

void TowerData::loseLeftLevel() {
    const engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    if (IsQuitInLevel == 0 || (save.HasSaveData && save.levelSaveData.levelCategory == levelCategory::tower))
        return;
    IsQuitInLevel = 0;
    fall();
}

void TowerData::GetAward() {
    if (!hasChest()) return;
    gotAward = 1;
    giveChest(curFloorIndex);
    constexpr int reported = 3;  // floors
    if (curFloorIndex <= reported)
        UserDataHandle::count(
            UserDataHandle::Counter(UserDataHandle::goldenDragonLevelReward + curFloorIndex - 1));
}

bool TowerData::NextFloor() {
    if (!IsFloorFinish() || IsTowerFinish()) return false;
    curFloorIndex += 1;
    curLevelIndex = curLevelMaxIndex = 1;
    gotAward = 0;
    lastLevelIndex.reset();
    lostLevelIndex.reset();
    goesOn = true;
    return true;
}

}  // namespace game
