#include "engine/board/item_configs.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/kw_game_effect.h"
#include "engine/level/kw_map_progress.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "engine/level/robots.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/kw_jewel_drop_manager.h"
#include "platform/base/log.h"

namespace engine {

DESCRIBE(GameManager) { c.operation("QuickEndFun", &GameManager::QuickEndFun); }

GameManager::GameManager()
    : jewelDropManager(std::make_unique<Kw_JewelDropManager>()),
      levBackgroundDisplay_(std::make_unique<LevelBackgroundDisplay>()),
      jumpLineDisplay_(std::make_unique<JumperLineDisplay>()) {}

GameManager::~GameManager() = default;

void GameManager::onCreate() {
    KwMapData::Instance().Reset();
    ItemStatistics::ClearSpecialItem();
    KwMapProgress::clearFuuuLifeArray();

    const EngineConfig& settings = Engine::Instance().engineConfig;
    BounceWaitTime = settings.Get("BounceWaitTime");

    VavaraZodadaData& player = VavaraZodadaData::Instance();
    LevelSaveDataHandler::Instance().prepareLevelStart(KwGameData::CurrentLevel);

    poolManager = std::make_unique<PoolManager>();
    poolManager->Init();
    player.CurrentSence = "PlayNew";
    N_ItemConfigs::Instance().Load();

    events.registerFor(*this);
    current = this;
    CreateLogEvent();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_UPDATE_LEVEL_FIRSTIN");
    using enum VavaraZodadaData::Task;
    player.AddTasksNumList(player.isTowerLevel() ? towerLevelBegun : levelBegun, 1);
}

void GameManager::onQuit() {
    logInfo("The level ends with the application");
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMAN_ONAPPLICATIONQUIT");
}

void GameManager::onDestroy() { events.unregisterFor(*this); }

void GameManager::OnGamePause(bool paused) {
    if (paused) showInScene(&PlayNewSceneObjs::HintHandObj, false);
}

void GameManager::setIsLanded(bool landed) {
    KwMapData::Instance().isLanded = landed;
    if (landed && CheckMapError::Check) CheckMapError::Check(KwGameData::CurrentLevel);
}

void GameManager::showInScene(Ref<Object> PlayNewSceneObjs::*object, bool shown) {
    PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    if (Object* found = scene ? (scene->*object).get() : nullptr) found->setActive(shown);
}

void GameManager::HintAllInLine(Vec3 endPosition, std::string_view, int column, int row, bool leavesSpread,
                                bool horizontal) {
    LineEffectControl* beam = KwGameEffect::AddSilverBeams(endPosition, horizontal, true);
    start(LineExplosion(nullptr, {column, row}, beam, horizontal, leavesSpread));
}

void GameManager::HitJewel(int column, int row) {
    Kw_Jewel* jewel = level->GetJewel(column, row, true);
    if (!jewel) return;
    JewelHit hit;
    hit.delay = 0.2f;
    hit.IsLeavesSpread = KwMapDataDelegate::Instance().GetLeavesSpreadAtLocationHander(*level, column, row) ||
                         (jewel->powerUpType() == GameEnum::powerUpType::BOMB &&
                          KwMapData::Instance().GetLeavesSpreadAtLocationBomb(column, row));
    hit.IsGameOnHit = false;
    jewel->OnHit(hit);
}

}  // namespace engine
