#include "engine/board/level_config.h"

#include <algorithm>

#include "engine/board/item_configs.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/rules/cell_chain.h"

namespace engine {

using GameEnum::cellType;
using GameEnum::itemType;
using enum GameEnum::itemDataType;

const N_LevelConfig::ItemConfig& N_LevelConfig::GetItemConfigInGird(itemDataType t, int pCol,
                                                                    int pRow) const {
    static const ItemConfig none;
    const Cells& cells = itemConfigDict[size_t(t)];
    return inside(pCol, pRow) && !cells.empty() ? cells[indexOf(pCol, pRow)] : none;
}

int N_LevelConfig::GetCellType(int pCol, int pRow) const {
    const ItemConfig& background = GetItemConfigInGird(fixBackground, pCol, pRow);
    return background ? background->lev : int(cellType::NONE);
}

bool N_LevelConfig::IsVisible(int pCol, int pRow) const {
    const int type = GetCellType(pCol, pRow);
    return type == int(cellType::NOINT) || type == int(cellType::HAS_ITEM);
}

int N_LevelConfig::GetGravityDir(int pCol, int pRow) const {
    const ItemConfig& arrow = GetItemConfigInGird(gravity, pCol, pRow);
    return arrow ? arrow->lev : int(GameEnum::eleDir::down);
}

std::string_view N_LevelConfig::GetJewelColor(int c, int r) const {
    const ItemConfig& piece = GetItemConfigInGird(middileJewel, c, r);
    return piece ? GameEnumFunc::GetStrByItemType(piece->itemType) : std::string_view();
}

bool N_LevelConfig::IsPlaceHolder(itemDataType t, int pCol, int pRow) const {
    const ItemConfig& item = GetItemConfigInGird(t, pCol, pRow);
    return item && item->IsPlaceHolder();
}

int N_LevelConfig::GetExValue(int pCol, int pRow, itemDataType t, int index) const {
    const int* value = findValue(exValueDict, ExValueUtil::CreateKey(int(t), pCol, pRow, index));
    return value ? *value : -1;
}

int N_LevelConfig::GetVisibleGirdCount() const {
    int count = 0;
    for (int c = 0; c < col; ++c)
        for (int r = 0; r < row; ++r) count += IsVisible(c, r);
    return count;
}

int N_LevelConfig::GetSewageTargetCount() const {
    auto count = [&](itemDataType layer, itemType kind) {
        return std::ranges::count_if(itemConfigDict[size_t(layer)],
                                     [&](const ItemConfig& item) { return item && item->itemType == kind; });
    };
    return std::min(int(count(middileJewel, itemType::SEWAGETANK) + count(bottomJewel, itemType::SEWAGE)),
                    GetVisibleGirdCount());
}

bool N_LevelConfig::CanSpawnPoint(int pCol, int pRow) const {
    if (!inside(pCol, pRow)) return false;
    const KwVector2Int upstream =
        KwVector2Int{pCol, pRow} + ChainItemInfo::GetPreOffet(GameEnum::eleDir(GetGravityDir(pCol, pRow)));
    if (!inside(upstream.x, upstream.y)) return true;
    const ItemConfig& background = GetItemConfigInGird(fixBackground, upstream.x, upstream.y);
    return background && background->lev == int(cellType::NONE);
}

std::vector<itemType> N_LevelConfig::GetLevelItemTypes() const {
    std::vector<itemType> types;
    auto add = [&](itemType type) {
        if (std::ranges::find(types, type) == types.end()) types.push_back(type);
    };
    for (const itemDataType layer : {middileJewel, bottomJewel, underground, cover})
        for (const ItemConfig& item : itemConfigDict[size_t(layer)]) {
            if (!item) continue;
            add(item->itemType);
            if (item->itemType == itemType::NEST) add(itemType::DRAGON);
        }
    auto addId = [&](int itemId) {
        if (const ItemConfig& item = N_ItemConfigs::Instance().GetItemConfig(itemId)) add(item->itemType);
    };
    for (const ItemConfig& item : itemConfigDict[size_t(drop)]) {
        if (!item) continue;
        for (const int itemId : item->spawnConfig.itemIdList) addId(itemId);
        for (const SpawnEleConfig& ele : item->spawnConfig.eleList) addId(ele.itemID);
    }
    return types;
}

void N_LevelConfig::CheckTarget() {
    baseConfig.bananaCount = 0;
    for (N_TargetConfig& target : targetList) {
        const auto type = GameEnum::TargetType(target.GetRealTargetId() - GameDefine::TARGET_ID_OFFSET);
        if (type == GameEnum::TargetType::Dragon) baseConfig.bananaCount = target.targetValue;
        if (type == GameEnum::TargetType::sewage) target.targetValue = GetSewageTargetCount();
    }
}

int N_TargetConfig::GetRealTargetId() const {
    if (targetId / 100000 == GameDefine::levelEleIdOffset / 100000) return targetId;
    const auto& config = N_ItemConfigs::Instance().GetItemConfig(targetId);
    return config ? config->linkId : targetId;
}

}  // namespace engine
