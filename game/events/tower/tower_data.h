// Where the player stands in the tower: floors of a few levels each, climbed one level after the other, and a
// chest after the last one of each. A lost level leads back to the first one of its floor. The end of a tower
// level is booked here (LevelHandle::BookTowerLevel), and the engine asks for the difficulty of the level
// that comes next.
#pragma once

#include <optional>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class TowerData : public engine::Singleton<TowerData> {
  public:
    using levelDifficulty = engine::GameEnum::levelDifficulty;

    engine::Stored<int> curTowerIndex{"TowerData_CurTowerIndex"};  // its row in the table of towers, from 0
    // Both count from 1. Past its last level a floor is finished.
    engine::Stored<int> curFloorIndex{"TowerData_CurFloorIndex", 1, {1, 99}};
    engine::Stored<int> curLevelIndex{"TowerData_CurLevelIndex", 1, {1, 99}};
    engine::Stored<int> curLevelMaxIndex{"TowerData_CurLevelMaxIndex", 1};  // the furthest on this floor
    engine::Stored<int> gotAward{"TowerData_GotAward"};                     // 1: the floor's chest was taken

    // The level and the difficulty of every place, as "floor:place,value,place,value,|floor:...".
    engine::Stored<std::string> floorIdDict{"TowerData_LevelIdDict"};
    engine::Stored<std::string> floorDiffDict{"TowerData_LevelDifficultDict"};

    // 1 from the start of a tower level until its end is booked.
    engine::Stored<int> IsQuitInLevel{"TowerData_IsQuitInLevel"};

    // What its window has yet to show.
    std::optional<int> lastLevelIndex;  // the place that was won last: the player's marker still stands there
    std::optional<int> lostLevelIndex;  // or it was lost there, and he falls to the foot of the floor
    int shownLevelIndex() const { return lostLevelIndex.value_or(lastLevelIndex.value_or(curLevelIndex)); }
    bool goesOn = false;  // a level was lost or a floor begun: the next one opens by itself

    // A new tower, from the ground on, with the goods of a chest that waits. Its levels are drawn for a
    // player who has opened this one.
    void Reset(int openedLevel);
    void Clear();  // no tower at all

    bool IsLevelInfoLost() const { return GetCurFloorLevelCount() == 0 || floorDiffDict.get().empty(); }
    bool canGoOn() const;  // also with the levels that this version of the game has
    int GetFloorCount() const;
    int GetFloorLevelCount(int floor) const;
    int GetCurFloorLevelCount() const { return GetFloorLevelCount(curFloorIndex); }
    int GetLevelId(int place) const;  // on the current floor; 0 for none
    levelDifficulty GetLevelDifficult() const;
    // The number of the current level in reports: 20212 is the twelfth level of the third tower.
    int GetTowerLevelIdForLog() const;
    bool isNewLevel() const { return curLevelIndex >= curLevelMaxIndex; }  // never won in this tower

    bool IsFloorFinish() const;
    bool IsTowerFinish() const { return curFloorIndex >= GetFloorCount() && IsFloorFinish(); }
    bool hasChest() const { return IsFloorFinish() && gotAward == 0; }  // that waits to be opened

    // Both do nothing for a level other than the current one.
    void FinishLevel(int levelId);
    void ResetCurFloor(int levelId);
    // A level that was closed with the game and that nobody can go on with any more is lost.
    void loseLeftLevel();

    void fall();  // from the level that was lost

    void GetAward();   // the goods of the floor's chest, once
    bool NextFloor();  // false at the top
};

}  // namespace game
