// Where the player stands in the tower: floors of a few levels each, climbed one level after the other. A
// lost level leads back to the first one of its floor. The end of a tower level is booked here
// (LevelHandle::BookTowerLevel), and the engine asks for the difficulty of the level that comes next.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/stored_value.h"

namespace game {

class TowerData {
  public:
    engine::Stored<int> curTowerIndex{"TowerData_CurTowerIndex"};  // there are several, from 0
    // Both count from 1. Past its last level a floor is finished.
    engine::Stored<int> curFloorIndex{"TowerData_CurFloorIndex", 1};
    engine::Stored<int> curLevelIndex{"TowerData_CurLevelIndex", 1};

    // The level and the difficulty of every place, as "floor:place,value,place,value,|floor:...".
    engine::Stored<std::string> floorIdDict{"TowerData_LevelIdDict"};
    engine::Stored<std::string> floorDiffDict{"TowerData_LevelDifficultDict"};

    // 1 from the start of a tower level until its end is booked.
    engine::Stored<int> IsQuitInLevel{"TowerData_IsQuitInLevel"};

    void Reset();  // back to the start, without levels
    engine::GameEnum::levelDifficulty GetLevelDifficult() const;
    int GetCurFloorLevelCount() const { return GetFloorLevelCount(curFloorIndex); }
    // The number of the current level in reports: 20212 is the twelfth level of the third tower.
    int GetTowerLevelIdForLog() const;

    // Both do nothing for a level other than the current one.
    void FinishLevel(int levelId);
    void ResetCurFloor(int levelId);

  private:
    int GetFloorLevelCount(int floor) const;
    bool isCurrent(int levelId) const;
};

}  // namespace game
