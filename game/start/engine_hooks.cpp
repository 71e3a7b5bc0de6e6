// What the engine asks of this game (engine/core/hooks.h). Questions that only its own level controller can
// answer are answered there; the rest is here.
#include "engine/board/kw_map_data.h"
#include "engine/board/level_loader.h"
#include "engine/core/engine_config.h"
#include "engine/core/gift_packs.h"
#include "engine/core/hooks.h"
#include "engine/core/target_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_hooks.h"
#include "game/account/fire_base_database_handle.h"
#include "game/config/config_manager.h"
#include "game/config/item_configs_loader.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/turn_step.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/tower/tower_data.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/header_score.h"
#include "game/live/switch_runtime_man.h"
#include "game/obstacles/ground/lawn_handle.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"
#include "game/player/rozoza_dori_data.h"
#include "game/start/game_main.h"
#include "game/tutorials/lesson.h"
#include "platform/base/log.h"
#include "platform/services/device.h"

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

void GameMain::SetEngineDelegate() {
    engine::FillLevelHooks();
    RemainingWork::connect();
    LawnHandle::Connect();
    connectLessons();
    ItemConfigsLoader::Connect();
    engine::KwMapDataDelegate& hooks = engine::KwMapDataDelegate::Instance();
    hooks.getLevelFileFolder = GetLevelFileFolder;
    hooks.getLevelProtectionConf = [](int id) {
        const bool on = FireBaseABVersion::GetABValue(FireBaseABVersion::LEVEL_PROTECTION) != 0;
        return on ? ConfigManager::Instance().levelProtectionConfMan.GetInfo(id) : nullptr;
    };
    hooks.IsDoubleMissile = IsDoubleMissile;
    hooks.GameManager_GetLevelNameForLevelPic = targetsOfLevel;
    hooks.GetAPIURLHander = [] { return Kw_Client::hasServer() ? Kw_Client::GetApiUrl() : ""; };
    hooks.getDeviceIDHander = [] { return platform::Device::shared().uniqueId(); };
    hooks.LoginGameSuccessCallback = [] {
        FirebaseDatabaseHandle::Instance().SaveGameDataNormalToFirebase("guestID",
                                                                        Kw_Account::Instance().guestID);
    };
    hooks.getLevelLogID = [] { return RozozaDoriData::Instance().GetLevelLogID(); };
    hooks.GetDefaultPlayerNameHander = [] { return RozozaDoriData::Instance().GetInitialName(); };
    hooks.HeaderScore_AddScore = [](int addition, platform::Vec3 location, bool hidden,
                                    std::string_view color, bool bomb) {
        if (HeaderScore* score = HeaderScore::current.get())
            score->AddScore(addition, location, hidden, color, bomb);
    };
    hooks.Level_IsLevelCompleted = GameManagerSplit::IsLevelCompleted;
    hooks.IsSomeThingRunning = GameManagerSplit::IsSomeThingRunning;
    hooks.NeedAutoProcessHander = TurnStep::anyNeeded;
    hooks.Level_NeedAutoProcess = [] { return TurnStep::anyNeeded(true); };
    hooks.HeaderScore_GetScore = [] { return KwMapData::Instance().score; };

    engine::GameDelegate& questions = engine::GameDelegate::Instance();
    questions.DailyTaskCanOpen = [] { return SwitchRuntimeMan::Instance().DailyTaskCanOpen(); };
    questions.appendPropsInfoToDict = [](platform::Json& record) {
        RozozaDoriData::Instance().AddPropsInfoToDict(record);
    };
}

void GameMain::SetConfigManagerHandler() {
    engine::ConfigManagerHandle& hooks = engine::ConfigManagerHandle::Instance();
    hooks.levelResMan_GetLevelRes = [](int id) {
        return ConfigManager::Instance().levelResMan.GetLevelRes(id);
    };
    hooks.levelPropertyConfMan_GetInfo = [](int id) {
        return ConfigManager::Instance().levelPropertyConfMan.GetInfo(id);
    };
    hooks.towerDataGetLevelDifficult = [] { return TowerData::Instance().GetLevelDifficult(); };
    hooks.GetLevelMaxMovesDelegateHandler = GetLoopLevelMoves;
    hooks.loopLevelData_curLevelDifficulty = [] { return LoopLevelData::Instance().difficulty(); };
    hooks.loopLevelData_GetCurScoreMul = [] { return LoopLevelData::Instance().GetCurScoreMul(); };
    engine::GiftPacks::Instance().itemsOf = [](int id) {
        const GiftPackInfo* pack = ConfigManager::Instance().giftPackConfMan.GetInfo(id);
        return pack ? &pack->itemList : nullptr;
    };
}

}  // namespace game
