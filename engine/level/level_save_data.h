// The save of a running level: counters, targets, and every element of the board with its state. A level that
// was left in the middle is built from it again (LevelData::CreateBySaveData).
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/board/item_config.h"
#include "engine/board/level_target_info.h"
#include "engine/core/ordered_map.h"
#include "engine/core/singleton.h"

namespace engine {

struct ElementSaveData {
    int row = 0, col = 0;
    int itemId = 0;
    SavedState state;
    Json dynamicConfig = Json::object();

    // The configuration that the element is made from again; none when the item is no longer known.
    std::shared_ptr<N_ItemConfig> makeItemConfig() const;
};

struct LevelSaveData {
    std::string configMd5;  // of the level's file
    GameEnum::levelCategory levelCategory{};
    int LevelId = 0;
    int CurrentMoves = 0, CurrentScore = 0;
    OrderedMap<GameEnum::TargetType, LevelTargetInfo> targetInfoDict;
    OrderedMap<GameEnum::itemDataType, std::vector<ElementSaveData>> ElementSaveDataDict;

    void AddElementSaveData(GameEnum::itemDataType layer, ElementSaveData element);
    const std::vector<ElementSaveData>& GetElementSaveDataList(
        GameEnum::itemDataType layer) const;  // may be empty
    const ElementSaveData* GetElementSaveData(GameEnum::itemDataType layer, int col, int row) const;
};

class LevelSaveDataHandler : public Singleton<LevelSaveDataHandler> {
  public:
    bool HasSaveData = false;  // levelSaveData is of the level being started and was not used yet
    LevelSaveData levelSaveData;
};

}  // namespace engine
