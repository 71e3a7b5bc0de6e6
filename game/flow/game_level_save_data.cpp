#include "game/flow/game_level_save_data.h"

#include "engine/level/game_manager.h"
#include "engine/level/kw_map_progress.h"
#include "engine/level/level_save_data.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/header_moves.h"
#include "game/hud/header_timer.h"
#include "game/online/fire_base_ab_version.h"

namespace game::GameLevelSaveData {

using namespace engine;

namespace {

Json CustomSaveDataFun() {
    const GameManagerSplit* level = GameManagerSplit::current.get();
    Json lines = Json::object();  // the ways of walkers, which can change during play
    for (const auto& [number, cells] : GameManager::current->level->levConfig->jumpLineDict)
        lines[std::to_string(number)] = cells;
    Json data{{"jumpDict", std::move(lines)},
              {"failPackBuyCount", level ? level->failPackBuyCount : 0},
              {"workAtStart", KwMapProgress::FuuuLifeArray()[0]}};
    if (const HeaderTimer* timer = HeaderTimer::current.get(); timer && timer->acting())
        data[std::string(HeaderTimer::savedTime)] = timer->countDown();
    return data;
}

void save(LevelSaveData& data, const EleBase* element, KwVector2Int cell) {
    if (const N_ItemConfig* item = element ? element->itemConfig().get() : nullptr)
        data.AddElementSaveData(
            item->dataType, ElementSaveData::CreateAElementSaveData(cell, *item, element->GetStateData()));
}

// Ground and covers; the rest of the board saves itself.
void GameSaveDataFun(LevelSaveData& data) {
    if (const HeaderMoves* moves = HeaderMoves::current.get())
        data.Buy_addMoveCount_RECORD = moves->Buy_addMoveCount_RECORD;
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = 0; r < map.row; ++r) {
            save(data, map.GetUnderGroundAtLocation(c, r), {c, r});
            save(data, map.GetEleCoverBaseAtLocation(c, r), {c, r});
        }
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
