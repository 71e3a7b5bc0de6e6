// Changes to a level in memory, for the level editor.
#include "engine/board/item_configs.h"
#include "engine/board/level_config.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"

namespace engine {

using GameEnum::cellType;
using GameEnum::itemType;
using enum GameEnum::itemDataType;

namespace {

constexpr int boardCell = 4, randomJewel = 105;  // in every cell of a new level

}  // namespace

N_LevelConfig::N_LevelConfig(int pId, int pCol, int pRow) : id(pId), col(pCol), row(pRow) {
    ResetItems(true);
}

void N_LevelConfig::ResetItems(bool resetGird) {
    for (int layer = resetGird ? 0 : 1; layer < layerCount; ++layer)
        itemConfigDict[size_t(layer)].assign(size_t(col * row), nullptr);
    const N_ItemConfigs& items = N_ItemConfigs::Instance();
    for (size_t index = 0; index < size_t(col * row); ++index) {
        ItemConfig& background = itemConfigDict[size_t(fixBackground)][index];
        if (background && background->lev <= int(cellType::NONE_TRANS)) continue;
        background = items.GetANewItemConfig(boardCell);
        itemConfigDict[size_t(middileJewel)][index] = items.GetANewItemConfig(randomJewel);
        itemConfigDict[size_t(gravity)][index] = items.GetANewItemConfig(GameDefine::GetGravityDownId());
    }
    exValueDict.clear();
    jumpLineDict.clear();
    mulDisplayInfo.clear();
}

void N_LevelConfig::ResetSize(int pCol, int pRow) {
    col = pCol, row = pRow;
    ResetItems(true);
    ClearLinkDic();
}

// --- one cell ---

void N_LevelConfig::SetItemConfig(int pCol, int pRow, itemDataType idx, ItemConfig itemconfig) {
    if (!inside(pCol, pRow)) return;
    itemConfigDict[size_t(idx)][indexOf(pCol, pRow)] = std::move(itemconfig);
}

void N_LevelConfig::SetItemId(int pCol, int pRow, itemDataType idx, int itemId) {
    SetItemConfig(pCol, pRow, idx, N_ItemConfigs::Instance().GetANewItemConfig(itemId));
}

void N_LevelConfig::SetBackgroundGird(int pCol, int pRow, const ItemConfig& config) {
    SetItemConfig(pCol, pRow, fixBackground, config);
    const int type = config ? config->lev : int(cellType::NONE);
    if (type != int(cellType::HAS_ITEM)) {
        for (int layer = 1; layer < layerCount; ++layer) SetItemId(pCol, pRow, itemDataType(layer), -1);
        if (type != int(cellType::NOINT)) return;
    }
    SetItemId(pCol, pRow, gravity, GameDefine::GetGravityDownId());
}

void N_LevelConfig::ModifyExValue(int pCol, int pRow, itemDataType t, int index, int value) {
    exValueDict[ExValueUtil::CreateKey(int(t), pCol, pRow, index)] = value;
}

void N_LevelConfig::SetInitExValue(const N_ItemConfig& itemConfig, int c, int r) {
    if (itemConfig.itemType != itemType::GHOSTWALL) return;
    for (const int index : {1, 2}) ModifyExValue(c, r, itemConfig.dataType, index, 10);
}

void N_LevelConfig::AddJumpline(int idx, int pCol, int pRow) {
    jumpLineDict[idx].push_back(Utils::Coordinate2Int(pCol, pRow));
}

void N_LevelConfig::DelJumpline(int pCol, int pRow) {
    for (auto line = jumpLineDict.begin(); line != jumpLineDict.end(); ++line) {
        std::vector<int>& cells = line.value();
        cells.erase(std::find(cells.begin(), cells.end(), Utils::Coordinate2Int(pCol, pRow)), cells.end());
    }
}

void N_LevelConfig::ResetGird(itemDataType dataType, int c, int r) {
    SetItemId(c, r, dataType, -1);
    for (int index = 1; index <= 4; ++index)
        exValueDict.erase(ExValueUtil::CreateKey(int(dataType), c, r, index));
}

// --- items of several cells ---

void N_LevelConfig::ResetLinkGirds(itemDataType t, int pCol, int pRow) {
    const auto link = _linkGirdsDict.find(Utils::MakeId(int(t), pCol, pRow));
    if (link == _linkGirdsDict.end()) return ResetGird(t, pCol, pRow);
    const auto keys = link->second;
    for (const int key : *keys) {
        const KwVector2Int cell = Utils::Int2Coordinate(key % 10000);
        ResetGird(t, cell.x, cell.y);
        _linkGirdsDict.erase(key);
    }
}

void N_LevelConfig::ResetCurLevelConfig(itemDataType t, int pCol, int pRow) {
    if (t == fixBackground) return;
    ResetLinkGirds(t, pCol, pRow);
    if (t == jumperline) DelJumpline(pCol, pRow);
}

// With settings of its own, if its kind has any.
N_LevelConfig::ItemConfig N_LevelConfig::newItem(int id, int pCol, int pRow, KwVector2Int size) {
    const ItemConfig item = N_ItemConfigs::Instance().GetANewItemConfig(id);
    if (!item) return nullptr;
    item->spawnConfig.col = pCol, item->spawnConfig.row = pRow;
    item->dynamicValue = nullptr;
    if (!item->IsPlaceHolder())
        item->dynamicValue = KwMapDataDelegate::Instance().CreateItemConfBaseHander(item->itemType);
    if (item->dynamicValue) item->dynamicValue->SetPos(pCol, pRow, size);
    return item;
}

void N_LevelConfig::ModifItemMulGirds(const ItemConfig& itemConfig, int pCol, int pRow) {
    if (itemConfig->externdValue == -1) return;
    const itemDataType layer = itemConfig->dataType;
    std::vector<int> keys;
    for (const auto& part : itemConfig->GetNeedsGirds()) {
        const int c = pCol + part.column, r = pRow + part.row;
        const auto clear = [&](itemDataType other) { SetItemId(c, r, other, -1); };
        if (layer == jumperline) {
            AddJumpline(itemConfig->lev, c, r);
            SetItemId(c, r, jumperline, itemConfig->id);
        } else if (part.column == 0 && part.row == 0) {
            SetItemConfig(c, r, layer, itemConfig);
            SetInitExValue(*itemConfig, c, r);
        } else {
            SetItemConfig(c, r, layer, newItem(part.id, c, r, {1, 1}));
        }
        if (layer == gravity) clear(drop);
        if (layer == middileJewel) {
            if (itemConfig->itemType == itemType::RollCarpet) AddJumpline(itemConfig->externdValue, c, r);
            clear(jewelDecorate);
        }
        keys.push_back(Utils::MakeId(int(layer), c, r));
    }
    const auto shared = std::make_shared<const std::vector<int>>(std::move(keys));
    for (const int key : *shared) _linkGirdsDict[key] = shared;
}

bool N_LevelConfig::CheckItemVisiable(int pCol, int pRow, const N_ItemConfig& ItemConfig) const {
    for (const auto& part : ItemConfig.GetNeedsGirds())
        if (!IsVisible(pCol + part.column, pRow + part.row)) return false;
    return true;
}

// --- the editor's brush ---

void N_LevelConfig::ModifyCurLevelConfig(KwVector2Int startPos, std::span<const KwVector2Int> girds,
                                         KwVector2Int size, int itemId) {
    const ItemConfig& item = N_ItemConfigs::Instance().GetItemConfig(itemId);
    if (!item) return;
    const KwVector2Int own = item->GetSize();
    if (GameEnumFunc::IsChangeAbleSize(item->itemType)) {
        ModifyCurLevelConfig(startPos.x, startPos.y, itemId, size);
    } else if (own == KwVector2Int{1, 1}) {
        for (const KwVector2Int offset : girds)
            ModifyCurLevelConfig(startPos.x + offset.x, startPos.y + offset.y, itemId, own);
    } else {
        ModifyCurLevelConfig(startPos.x, startPos.y, itemId, own);
    }
}

bool N_LevelConfig::ModifyCurLevelConfig(int pCol, int pRow, int itemId, KwVector2Int size) {
    const ItemConfig item = newItem(itemId, pCol, pRow, size);
    if (!item || !inside(pCol, pRow)) return false;

    if (item->dataType == fixBackground) {
        SetBackgroundGird(pCol, pRow, item);
        return true;
    }
    if (!IsVisible(pCol, pRow) || item->IsPlaceHolder() || IsPlaceHolder(item->dataType, pCol, pRow))
        return false;
    const auto footprint = item->GetNeedsGirds();
    for (const auto& part : footprint)
        if (!inside(pCol + part.column, pRow + part.row)) return false;
    for (const auto& part : footprint) ResetLinkGirds(item->dataType, pCol + part.column, pRow + part.row);
    ModifItemMulGirds(item, pCol, pRow);
    return true;
}

// By value: clearing the cells lets go of what stood there.
void N_LevelConfig::ModifyCurLevelConfig(int pCol, int pRow, ItemConfig odlItemConfig,
                                         ItemConfig newItemConfig) {
    if (!odlItemConfig || !newItemConfig || !CheckItemVisiable(pCol, pRow, *newItemConfig)) return;
    for (const auto& part : odlItemConfig->GetNeedsGirds())
        ResetLinkGirds(odlItemConfig->dataType, pCol + part.column, pRow + part.row);
    ModifItemMulGirds(newItemConfig, pCol, pRow);
}

}  // namespace engine
