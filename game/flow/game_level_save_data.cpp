#include "game/flow/game_level_save_data.h"

#include "engine/core/switch_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_map_progress.h"
#include "engine/level/level_save_data.h"
#include "game/element_rules/throws.h"
#include "game/events/collect_missions/collect_mission_data.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/header_moves.h"
#include "game/hud/header_timer.h"
#include "game/obstacles/carpet/roll_carpet_handle.h"
#include "game/obstacles/ele_crate.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/game_watcher.h"

namespace game::GameLevelSaveData {

using namespace engine;

namespace {

Json CustomSaveDataFun() {
    Json lines = Json::object();  // the ways of walkers and carpets, which change during play
    for (const auto& [number, cells] : GameManager::current->level->levConfig->jumpLineDict)
        lines[std::to_string(number)] = cells;
    for (const auto& [number, cells] : RollCarpetHandle::headJumpLine())
        lines[std::to_string(number)] = cells;
    Json data{{"jumpDict", std::move(lines)},
              {"failPackBuyCount", GameWatcher::failPackBuyCount},
              {"movesUsed", GameManager::current->UseStepNum},
              {"workAtStart", KwMapProgress::FuuuLifeArray()[0]}};
    if (const HeaderTimer* timer = HeaderTimer::current.get(); timer && timer->acting())
        data[std::string(HeaderTimer::savedTime)] = timer->countDown();
    data[std::string(savedThrows)] = thrownLater();
    using enum GameEnum::switchType;
    for (const auto mission : {collectJewelMission, makePowerUpJewelMission}) {
        const CollectMissionData& items = CollectMissionData::of(mission);
        data[std::string(items.inSave())] = items.theNumOfItemGainedInMap;
    }
    return data;
}

// Vines lie in no cell of their own.
void addVines(const Level& level, LevelSaveData& data) {
    for (int column = 0; column < level.Columns; ++column)
        for (int row = 0; row < level.Rows; ++row) {
            const auto* crate = dynamic_cast<const EleCrate*>(level.BlockMap.get(column, row).get());
            const EleCrate* vines =
                crate && crate->GetCurPos() == KwVector2Int{column, row} ? crate->vines() : nullptr;
            if (!vines || !vines->itemConfig()) continue;
            data.AddElementSaveData(GameEnum::itemDataType::topJewel,
                                    ElementSaveData::CreateAElementSaveData(
                                        {column, row}, *vines->itemConfig(), vines->GetStateData()));
        }
}

// What lies under and over the cells; the rest of the board saves itself.
void GameSaveDataFun(LevelSaveData& data) {
    if (const HeaderMoves* moves = HeaderMoves::current.get())
        data.Buy_addMoveCount_RECORD = moves->Buy_addMoveCount_RECORD;
    for (const Ref<LaidEle>& laid : KwMapData::Instance().laidElements) {
        if (!laid || laid->IsGone()) continue;
        const N_ItemConfig& item = *laid->itemConfig();
        data.AddElementSaveData(item.dataType, ElementSaveData::CreateAElementSaveData(
                                                   laid->GetCurPos(), item, laid->GetStateData()));
    }
    addVines(*GameManager::current->level, data);
}

}  // namespace

void Init() {
    LevelSaveDataHandler& handler = LevelSaveDataHandler::Instance();
    handler.IsEnable = FireBaseABVersion::GetABValue(FireBaseABVersion::AB_GAME_LEVEL_SAVE) != 0;
    handler.Init(false, false);
    handler.customSaveDataFun = CustomSaveDataFun;
    handler.gameSaveDataFun = GameSaveDataFun;
}

}  // namespace game::GameLevelSaveData
