// The items that the game comes with.
#pragma once

#include "engine/board/item_configs.h"
#include "engine/core/hooks.h"
#include "game/config/item_config_factory.h"
#include "game/config/item_configs_loader.h"
#include "platform/storage/files.h"

inline void useItems() {
    platform::Files::shared().setApplicationFolder(JEWELS_DATA);
    engine::KwMapDataDelegate& hooks = engine::KwMapDataDelegate::Instance();
    hooks.CreateItemConfigHander = game::ItemConfigFactory::CreateItemConfig;
    hooks.CreateItemConfBaseHander = game::ItemConfigFactory::CreateItemConf;
    engine::N_ItemConfigs::loadItemConfigsHandler = game::ItemConfigsLoader::LoadItemConfigs;
    engine::N_ItemConfigs::Instance().Load();
}
