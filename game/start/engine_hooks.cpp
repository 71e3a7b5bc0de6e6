// What the engine asks of this game (engine/core/hooks.h). Questions that only its own level controller can
// answer are answered there; the rest is here.
#include <algorithm>
#include <array>

#include "engine/board/level_loader.h"
#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/gift_packs.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/player.h"
#include "engine/core/target_type.h"
#include "engine/level/level_hooks.h"
#include "game/account/cloud_progress.h"
#include "game/config/item_configs_loader.h"
#include "game/config/tables.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/turn_step.h"
#include "game/events/crown_levels/crown_level_data.h"
#include "game/events/tower/tower_data.h"
#include "game/flow/game_level_controller.h"
#include "game/obstacles/ground/lawns.h"
#include "game/online/feature_values.h"
#include "game/online/player_account.h"
#include "game/online/server_client.h"
#include "game/player/player_goods.h"
#include "game/start/game_main.h"
#include "game/tutorials/lesson.h"
#include "platform/base/log.h"
#include "platform/services/device.h"

namespace game {

using engine::liveLevel;

namespace {

// Levels of the level test have a second form for some players.
std::string levelFilePattern(int id) {
    const bool second = Tables::instance().secondFormTable.isPlayedInSecondForm(id);
    engine::Player::instance().fromSecondSet = second;
    return std::string(second ? engine::LevelLoader::secondLevelFile : engine::LevelLoader::levelFile);
}

// "#red#5#Crate#10", for names of pictures.
std::string targetsOfLevel() {
    std::string text;
    for (const auto& [kind, target] : liveLevel().run.targets)
        text += platform::concat("#", engine::enumName(kind), "#", target.remaining());
    return text;
}

}  // namespace

void GameMain::connectEngineHooks() {
    engine::fillLevelHooks();
    RemainingWork::connect();
    Lawns::connect();
    connectLessons();
    ItemConfigsLoader::connect();
    engine::BoardHooks& hooks = engine::BoardHooks::instance();
    hooks.levelFilePattern = levelFilePattern;
    hooks.colorRepeatRule = [](int id) {
        const bool on = FeatureValues::valueOf(FeatureValues::levelProtection) != 0;
        return on ? Tables::instance().levelProtectionTable.find(id) : nullptr;
    };
    hooks.targetsOfLevel = targetsOfLevel;
    hooks.apiUrl = [] { return ServerClient::hasServer() ? ServerClient::apiUrl() : ""; };
    hooks.deviceId = [] { return platform::Device::shared().uniqueId(); };
    hooks.afterLogin = [] {
        CloudProgress::instance().saveNumber("guestID", PlayerAccount::instance().guestID);
    };
    hooks.reportedLevel = [] { return PlayerGoods::instance().reportedLevel(); };
    hooks.defaultPlayerName = [] { return PlayerGoods::instance().newPlayerName(); };
    hooks.isLevelCompleted = GameLevelController::isLevelCompleted;
    hooks.isSomethingRunning = GameLevelController::isSomethingRunning;
    hooks.needsElementTurnsAfterMove = TurnStep::anyNeeded;
    hooks.needsElementTurns = [] { return TurnStep::anyNeeded(true); };
    hooks.needsNormalJewel = [] {
        using enum engine::GameEnum::ItemType;
        return std::ranges::any_of(std::array{GHOSTWALL, HITJEWELCREATER, PUFFER}, [](auto kind) {
            return !Elements::instance().all<engine::Element>(kind).empty();
        });
    };
}

void GameMain::connectConfigHooks() {
    engine::ConfigHooks& hooks = engine::ConfigHooks::instance();
    hooks.levelResources = [](int id) { return Tables::instance().levelList.fileOf(id); };
    hooks.levelPropertyInfo = [](int id) { return Tables::instance().levelPropertyTable.find(id); };
    hooks.towerLevelDifficulty = [] { return TowerData::instance().levelDifficulty(); };
    hooks.maxMovesOf = crownLevelMoves;
    hooks.crownLevelDifficulty = [] { return CrownLevelData::instance().difficulty(); };
    hooks.crownLevelScoreFactor = [] { return CrownLevelData::instance().scoreFactor(); };
    engine::GiftPacks::instance().itemsOf = [](int id) {
        const GiftPackInfo* pack = Tables::instance().giftPackTable.find(id);
        return pack ? &pack->itemList : nullptr;
    };
}

}  // namespace game
