#include "engine/board/item_configs.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/rules/game_define.h"
#include "platform/base/log.h"

namespace engine {

using GameEnum::itemType;
using GameEnum::powerUpType;

namespace {

const N_ItemConfigs::ItemConfig none;

// Does the entry describe the piece?
bool describes(const N_ItemConfig& config, const Kw_Jewel& jewel) {
    const N_ItemConfig* own = jewel.itemConfig().get();
    const itemType kind = own ? own->itemType : itemType::NONE;
    if (jewel.powerUpType() == powerUpType::WIND_MILL) return config.itemType == itemType::WIND_MILL;
    if (jewel.IsRandom) return config.itemType == kind && config.lev == int(powerUpType::CHANGE_COLOR);
    if (jewel.IsLilipad) return config.itemType == kind && config.lev + 1 == jewel.hitPoints();
    if (jewel.IsLadybird) return config.itemType == itemType::LADYBIRD;
    if (jewel.IsOwl) return config.itemType == itemType::Owl;
    if (jewel.IsFruit) return config.itemType == itemType::DRAGON;
    // What falls among the pieces is never changed into another item.
    if (jewel.IsBlock()) return config.id == own->id;
    if (!N_ItemConfigs::IsJewel(kind))
        return own && config.itemType == kind && config.lev == own->lev &&
               config.externdValue == own->externdValue;
    if (jewel.powerUpType() == powerUpType::LINE)
        return config.itemType == GameEnumFunc::GetItemTypeByJewelColor(jewel.color) &&
               config.lev == int(powerUpType::LINE) && config.externdValue == (jewel.Horizontal ? 1 : 2);
    return config.itemType == kind && config.lev == jewel.PowerUp();
}

}  // namespace

void N_ItemConfigs::Load() {
    if (!itemCofingDict_.empty()) return;
    _upgradeDict.clear();
    if (loadItemConfigsHandler)
        loadItemConfigsHandler(itemCofingDict_, _upgradeDict);
    else
        logError("loadItemConfigsHandler is null!");
}

const N_ItemConfigs::ItemConfig& N_ItemConfigs::GetItemConfig(int id) const {
    if (id != -1 && id <= 199999) id += GameDefine::levelEleIdOffset;
    const ItemConfig* config = findValue(itemCofingDict_, id);
    return config ? GetLinkItemConfig(*config) : none;
}

const N_ItemConfigs::ItemConfig& N_ItemConfigs::GetLinkItemConfig(const ItemConfig& config) const {
    if (config->IsLocalItemConfig()) return config;
    if (config->linkId != 0) {
        if (const ItemConfig& source = GetItemConfig(config->linkId)) {
            const int id = config->id, linkId = config->linkId;
            config->CopyData(*source);
            config->id = id, config->linkId = linkId;
            return config;
        }
    }
    return config->dataType == GameEnum::itemDataType::middileJewel ? GetItemConfig(GameDefine::defaultLinkId)
                                                                    : none;
}

N_ItemConfigs::ItemConfig N_ItemConfigs::GetANewItemConfig(int id) const {
    const ItemConfig& config = GetItemConfig(id);
    if (!config) return nullptr;
    ItemConfig copy = N_ItemConfig::make(config->itemType);
    copy->CopyData(*config);
    return copy;
}

N_ItemConfigs::ItemConfig N_ItemConfigs::GetJewel(std::string_view color, int level, int exValue) const {
    const auto* jewels = findValue(_upgradeDict, N_ItemConfig::GetUpgradeDictKey(level, exValue));
    if (jewels)
        for (const ItemConfig& jewel : *jewels)
            if (jewel->itemType == GameEnumFunc::GetItemTypeByColor(color)) return jewel;
    return nullptr;
}

bool N_ItemConfigs::IsJewel(itemType t) { return t >= itemType::RED_JEWEL && t <= itemType::ORANGE_JEWEL; }

int N_ItemConfigs::GetItemIdInConfig(const Kw_Jewel& jewel) const {
    for (const auto& [id, config] : itemCofingDict_)
        if (config->IsLocalItemConfig() && config->dataType == GameEnum::itemDataType::middileJewel &&
            describes(*config, jewel))
            return id;
    return -1;
}

Picture N_ItemConfigs::LoadSprite(const N_ItemConfig& itemConfig) {
    const auto powerUp = GameEnum::powerUpType(itemConfig.lev);
    if (IsJewel(itemConfig.itemType) && GameEnumFunc::IsJewelWhichPicInAtlas(powerUp))
        return TripleAssetManager::GetJewelSprite(GameEnumFunc::GetJewelColorByItemType(itemConfig.itemType),
                                                  powerUp);
    return EngineAssetManager::GetSprite(itemConfig.icon);
}

}  // namespace engine
