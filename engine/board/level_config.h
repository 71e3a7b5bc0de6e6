// A level file in memory: the items of each cell, layer by layer, its targets and settings. Levels are built
// from it; the level editor and the content build change and write it. Reading and writing are in
// level_file.cpp, changes in level_edit.cpp, questions in level_config.cpp.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/board/ex_value.h"
#include "engine/board/item_config.h"
#include "engine/core/ordered_map.h"
#include "engine/rules/game_define.h"

namespace engine {

struct N_LevBaseConfig {
    int score2Star = 1000, score3Star = 2000;
    int easyMoves = 60;                    // of all levels of the map
    int normalMoves = -1, hardMoves = -1;  // in the tower and as a crown level; below 1: as easyMoves
    int jewelTypes = 5;                    // how many colours
    OrderedMap<GameEnum::jewelColor, bool> jewelCanBeDrop;
    OrderedMap<GameEnum::jewelColor, int> ProbabilityOfJewelDrop;
    bool preSpawnLevel = false;
    float fixColums = 0;                     // moves the camera sideways
    int bananaCount = 0, bananaHaveMax = 0;  // fruit to collect
    int timeBoomPhase = 0;
    int lilipadDropInterval = 0, lilipadDropLevel = 0;
    int difficultyLevelGrade = 0;  // from the table of level properties; a file's own is not read
    int timeLimit = 0;             // seconds; 0: the moves are limited
    int switchLock = 0;  // the switches of torches begin 1: under a chain, 2: under a lock with a chain

    N_LevBaseConfig() { InitJewelDropDict(); }
    explicit N_LevBaseConfig(const Json& jsonDict);
    void InitJewelDropDict();  // all colours but orange, equally often
    Json GetJsonDict() const;
    std::string ProbabilityOfJewelToString() const;  // "20|20|20|20|20|0"
};

struct N_TargetConfig {
    int targetId = -1;  // of the target's row in the item table: 10000 + its GameEnum::TargetType; -1: none
    int targetValue = 0;
    GameEnum::TargetType targetType{};  // filled when a level is built

    int GetRealTargetId() const;
    Json GetJsonDict() const;
};

// One screen of a level that is taller than one.
struct MulDisplayInfo {
    int bottom = 0, top = 0;  // rows, both in view
    GameEnum::mulDisplayType type{};

    MulDisplayInfo() = default;
    MulDisplayInfo(int pBottom, int pTop, GameEnum::mulDisplayType t) : bottom(pBottom), top(pTop), type(t) {}
    explicit MulDisplayInfo(std::string_view s);  // all 0 when it isn't three numbers
    std::string ToString() const;                 // "0,8,1"
};

class N_LevelConfig {
  public:
    using itemDataType = GameEnum::itemDataType;
    using ItemConfig = std::shared_ptr<N_ItemConfig>;
    static constexpr int layerCount = int(itemDataType::COUNT);

    N_LevelConfig() = default;
    N_LevelConfig(int pId, int pCol, int pRow);  // a piece in every cell
    // Reads a level file. Throws LevelFileError when it isn't one, or doesn't fit the boards and items of the
    // game.
    explicit N_LevelConfig(std::string_view jsonStr);

    int id = 0;
    int col = 0, row = 0;
    int version = 0;  // of the file that was read
    N_LevBaseConfig baseConfig;
    std::vector<N_TargetConfig> targetList;
    OrderedMap<int, std::vector<int>> jumpLineDict;  // number to cell keys along the line
    ExValueUtil::ExValueDict exValueDict;
    std::vector<MulDisplayInfo> mulDisplayInfo;  // of tall levels, from the lowest screen up
    KwRect visibleBox;                           // around the cells of the board

    std::string GetJsonStr() const;
    // False, with a log line, when a value doesn't fit the format or the file can't be written.
    bool SaveToFile(std::string_view res, std::string_view folder) const;
    // A copy that shares nothing with this level, for undoing changes. Equal levels give equal hashes.
    std::shared_ptr<N_LevelConfig> DeepClone(int& hashCode) const;

    // --- questions; outside the board there is nothing, and 0 ---
    bool IsInside(KwVector2Int cell) const { return inside(cell.x, cell.y); }
    const ItemConfig& GetItemConfigInGird(itemDataType t, int pCol, int pRow) const;
    bool CheckItemInGird(itemDataType t, int pCol, int pRow) const {
        return GetItemConfigInGird(t, pCol, pRow) != nullptr;
    }
    int GetCellType(int pCol, int pRow) const;  // a GameEnum::cellType
    bool IsVisible(int pCol, int pRow) const;   // a cell of the board, not a hole
    int GetGravityDir(int pCol, int pRow) const;
    std::string_view GetJewelColor(int c, int r) const;  // empty when the middle layer is
    bool IsPlaceHolder(itemDataType t, int pCol, int pRow) const;
    int GetExValue(int pCol, int pRow, itemDataType t, int index) const;  // -1 for none
    int GetVisibleGirdCount() const;
    int GetSewageTargetCount() const;
    bool IsMulDisplay() const { return !mulDisplayInfo.empty(); }
    bool CanSpawnPoint(int pCol, int pRow) const;               // pieces can come in from outside
    std::vector<GameEnum::itemType> GetLevelItemTypes() const;  // whose assets a level needs

    // --- changes; cells outside the board are ignored ---
    void SetItemConfig(int pCol, int pRow, itemDataType idx, ItemConfig itemconfig);  // the object itself
    void SetItemId(int pCol, int pRow, itemDataType idx, int itemId);                 // a copy; -1 clears
    void SetBackgroundGird(int pCol, int pRow, const ItemConfig& config);
    void ModifyExValue(int pCol, int pRow, itemDataType t, int index, int value);
    void AddJumpline(int idx, int pCol, int pRow);
    void DelJumpline(int pCol, int pRow);  // the line ends before the cell
    bool CheckItemVisiable(int pCol, int pRow, const N_ItemConfig& ItemConfig) const;
    // Paints an item with a brush of cells around `startPos`; items of several cells go there once.
    void ModifyCurLevelConfig(KwVector2Int startPos, std::span<const KwVector2Int> girds, KwVector2Int size,
                              int itemId);
    // Places an item at its anchor cell, in place of all that it covers; false when it doesn't fit there.
    bool ModifyCurLevelConfig(int pCol, int pRow, int itemId, KwVector2Int size);
    void ModifyCurLevelConfig(int pCol, int pRow, ItemConfig odlItemConfig, ItemConfig newItemConfig);
    void ResetCurLevelConfig(itemDataType t, int pCol, int pRow);  // clears the item that covers the cell
    void ResetItems(bool resetGird);  // a piece in every cell; without resetGird the shape stays
    void ResetSize(int pCol, int pRow);
    void ClearTarget() { targetList.clear(); }
    void ClearLinkDic() { _linkGirdsDict.clear(); }
    void CheckTarget();  // amounts that follow from the cells and from other targets

  private:
    using Cells = std::vector<ItemConfig>;  // column by column, each from the bottom

    bool inside(int pCol, int pRow) const { return pCol >= 0 && pCol < col && pRow >= 0 && pRow < row; }
    size_t indexOf(int pCol, int pRow) const { return size_t(pCol * row + pRow); }
    void checkCell(int pCol, int pRow) const;
    using Spawns = std::unordered_map<int, SpawnConfig>;                     // by cell
    using Records = std::unordered_map<int, std::shared_ptr<ItemConfBase>>;  // by layer and cell
    Spawns readSpawns(const Json& file) const;
    Records readRecords(const Json& file) const;
    void readLayer(const Json& file, int layer, const Spawns& spawns, const Records& records);
    void readJumpLines(const Json& file);
    void readScreens(const Json& file);
    void CreateLinkDic();
    void InitVisibleBox();

    void SetInitExValue(const N_ItemConfig& itemConfig, int c, int r);
    static ItemConfig newItem(int id, int pCol, int pRow, KwVector2Int size);
    void ModifItemMulGirds(const ItemConfig& itemConfig, int pCol, int pRow);
    void ResetGird(itemDataType dataType, int c, int r);
    void ResetLinkGirds(itemDataType t, int pCol, int pRow);

    std::array<Cells, layerCount> itemConfigDict;
    // For each layer of a cell (Utils::MakeId) under an item of several cells: all of the item's.
    std::unordered_map<int, std::shared_ptr<const std::vector<int>>> _linkGirdsDict;
};

}  // namespace engine
