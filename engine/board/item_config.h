// What can stand in a cell of a board: one N_ItemConfig a kind of jewel, obstacle, cover, spawner and so on,
// known to level files by its id. The registry's objects are shared and only read; each board element owns a
// copy.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/board/item_data.h"
#include "engine/board/saved_state.h"
#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine {

class Kw_Jewel;

class N_ItemConfig {
  public:
    // One covered cell of a footprint: its offset, and the id of the item that stands there (-1 for none).
    struct FootprintCell {
        int column, row, id;
    };
    using Footprint = std::shared_ptr<const std::vector<FootprintCell>>;

    virtual ~N_ItemConfig() = default;
    // A new, empty one of the class that the game has for the kind.
    static std::shared_ptr<N_ItemConfig> make(GameEnum::itemType kind);

    int id = 0;
    int linkId = 0;  // another configuration whose data this one takes over; 0 for none
    GameEnum::itemDataType dataType{};
    GameEnum::itemType itemType{};
    // The power-up of a jewel, the direction of an arrow or belt, the hits of a tank: see docs/content.md.
    int lev = 0;
    int externdValue = 0;  // 1 horizontal and 2 vertical for line jewels; 1 for ropes that can be cut
    std::string icon;
    std::string prefab;
    bool isPlaceHolder = false;  // marks a cell of a larger item; nothing is made for it
    std::string name, description, iconForEditor, secondFolderName;  // for the level editor
    bool isBlock = false;                                            // made as an obstacle, not as a piece
    bool isAssetIsPrefab = false;
    bool haveDynamicData = false;
    Footprint girdsInfo;  // none for items of one cell
    float displayOffset[2] = {0, 0};
    SpawnConfig spawnConfig;
    std::shared_ptr<ItemConfBase> dynamicValue;
    SavedState saveData;  // read by the element when it is made

    KwVector2Int GetSize() const;
    void SetSize(KwVector2Int size) { _size = size; }
    bool IsPlaceHolder() const { return isPlaceHolder; }
    bool IsLocalItemConfig() const;
    static int GetUpgradeDictKey(int lev, int exValue) { return exValue + lev * 100; }
    int GetUpgradeDictKey() const { return GetUpgradeDictKey(lev, externdValue); }

    void CopyData(const N_ItemConfig& config);                   // shares the dynamic record
    void Clone(const N_ItemConfig& config, int pCol, int pRow);  // for another cell, with a record of its own
    // From the save of a running level. A damaged record is logged and left out.
    void SetBySaveData(const SavedState& state, const Json& dynamicConfig);
    void SetDataForEditor(std::string pName, std::string pDescription, std::string pIconForEditor,
                          std::string pSecondFolderName);

    virtual KwVector2Int GetRandomCoords() const;  // offset of one cell of the footprint
    virtual std::vector<FootprintCell> GetNeedsGirds() const;
    virtual int GetSoilIndex() const { return -1; }
    virtual bool IsFallingBlock() const { return false; }  // made as a piece that falls

  private:
    KwVector2Int _size;
};

}  // namespace engine
