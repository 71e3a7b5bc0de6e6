#include "game/flow/game_main.h"

#include "engine/board/item_configs.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/level_loader.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_hooks.h"
#include "game/config/config_manager.h"
#include "game/config/item_config_factory.h"
#include "game/config/item_configs_loader.h"
#include "game/flow/game_event_process.h"
#include "game/online/fire_base_ab_version.h"

namespace game {

using engine::KwMapData;

namespace {

// Levels of the level test have a second form for some players.
std::string GetLevelFileFolder(int id) {
    const bool second = ConfigManager::Instance().levelABConfMan.IsABTestLevel(id);
    engine::VavaraZodadaData::Instance().ABTEST_LEVEL_currentValue = second;
    return std::string(second ? engine::LevelLoader::LEVEL_B_FILE_PAHT
                              : engine::LevelLoader::LEVEL_FILE_PATH);
}

bool IsDoubleMissile() {
    const KwMapData& map = KwMapData::Instance();
    return FireBaseABVersion::GetABValue(FireBaseABVersion::PRELUDE_PROP) != 1 &&
           (map.haveAdDoubleMissile || map.beginChooseTwo == 1);
}

// "#red#5#Crate#10", for names of pictures.
std::string targetsOfLevel() {
    std::string text;
    for (const auto& [kind, target] : KwMapData::Instance().targetInfoDict)
        text += platform::concat("#", engine::enumName(kind), "#", target.GetLastNum());
    return text;
}

}  // namespace

void GameMain::StartUp() {
    ConfigManager& config = ConfigManager::Instance();
    engine::Engine::Instance().Init(config.LoadGameConfigDict(), config.LoadGameConfigStrDict());
    const bool plainMovement = FireBaseABVersion::GetABValue(FireBaseABVersion::JEWEL_MOVE) == 0;
    engine::Engine::Instance().engineConfig.SetJewelMoveConfig(plainMovement);
    SetEngineDelegate();
    SetConfigManagerHandler();
    config.Load();
    engine::N_ItemConfigs::Instance().Load();
    GameEventProcess::Instance().Create();
}

void GameMain::SetEngineDelegate() {
    engine::FillLevelHooks();
    engine::N_ItemConfigs::loadItemConfigsHandler = ItemConfigsLoader::LoadItemConfigs;
    engine::KwMapDataDelegate& hooks = engine::KwMapDataDelegate::Instance();
    hooks.CreateItemConfigHander = ItemConfigFactory::CreateItemConfig;
    hooks.CreateItemConfBaseHander = ItemConfigFactory::CreateItemConf;
    hooks.getLevelFileFolder = GetLevelFileFolder;
    hooks.getLevelProtectionConf = [](int id) {
        return ConfigManager::Instance().levelProtectionConfMan.GetInfo(id);
    };
    hooks.IsDoubleMissile = IsDoubleMissile;
    hooks.GameManager_GetLevelNameForLevelPic = targetsOfLevel;
    hooks.GetAPIURLHander = [] { return engine::Engine::Instance().engineConfig.GetStr("api_service_url"); };
}

void GameMain::SetConfigManagerHandler() {
    engine::ConfigManagerHandle& hooks = engine::ConfigManagerHandle::Instance();
    hooks.levelResMan_GetLevelRes = [](int id) {
        return ConfigManager::Instance().levelResMan.GetLevelRes(id);
    };
    hooks.levelPropertyConfMan_GetInfo = [](int id) {
        return ConfigManager::Instance().levelPropertyConfMan.GetInfo(id);
    };
}

}  // namespace game
