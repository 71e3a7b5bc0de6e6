// The registry of all kinds of items, by the ids that level files use. The game fills it from its item table;
// everything on a board begins as a copy of an entry.
#pragma once

#include "engine/board/item_config.h"
#include "engine/core/ordered_map.h"
#include "engine/core/singleton.h"

namespace engine {

class N_ItemConfigs : public Singleton<N_ItemConfigs> {
  public:
    using ItemConfig = std::shared_ptr<N_ItemConfig>;
    // By id, in the order of the table.
    using ItemConfigDict = OrderedMap<int, ItemConfig>;
    // Jewels of the six colours, by N_ItemConfig::GetUpgradeDictKey.
    using UpgradeDict = OrderedMap<int, std::vector<ItemConfig>>;

    // Fills both; set by the game before the first Load.
    static inline void (*loadItemConfigsHandler)(ItemConfigDict&, UpgradeDict&) = nullptr;

    void Load();  // once; later calls do nothing
    const ItemConfigDict& itemCofingDict() const { return itemCofingDict_; }

    // The shared entry, or none.
    const ItemConfig& GetItemConfig(int id) const;
    // A copy for whoever places the item; none for an unknown id.
    ItemConfig GetANewItemConfig(int id) const;
    // The jewel of a colour ("red"), a power-up and its direction; none when there is no such jewel.
    ItemConfig GetJewel(std::string_view color, int level = 0, int exValue = 0) const;
    static bool IsJewel(GameEnum::itemType t);  // of the six colours
    // The picture of an item for windows and spawners; none when it is drawn by its template alone.
    static Picture LoadSprite(const N_ItemConfig& itemConfig);

    // The entry that describes a piece of the board, for the save of a running level; -1 when there is none.
    int GetItemIdInConfig(const Kw_Jewel& jewel) const;

  private:
    const ItemConfig& GetLinkItemConfig(const ItemConfig& config) const;

    ItemConfigDict itemCofingDict_;
    UpgradeDict _upgradeDict;
};

}  // namespace engine
