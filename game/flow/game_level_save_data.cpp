#include "game/flow/game_level_save_data.h"

#include "engine/level/level_save_data.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/header_moves.h"
#include "game/online/fire_base_ab_version.h"

namespace game::GameLevelSaveData {

using engine::Json;

namespace {

Json CustomSaveDataFun() {
    const GameManagerSplit* level = GameManagerSplit::current.get();
    return {{"failPackBuyCount", level ? level->failPackBuyCount : 0}};
}

void GameSaveDataFun(engine::LevelSaveData& save) {
    if (const HeaderMoves* moves = HeaderMoves::current.get())
        save.Buy_addMoveCount_RECORD = moves->Buy_addMoveCount_RECORD;
}

}  // namespace

void Init() {
    engine::LevelSaveDataHandler& handler = engine::LevelSaveDataHandler::Instance();
    handler.IsEnable = FireBaseABVersion::GetABValue(FireBaseABVersion::AB_GAME_LEVEL_SAVE) != 0;
    handler.Init(false, false);
    handler.customSaveDataFun = CustomSaveDataFun;
    handler.gameSaveDataFun = GameSaveDataFun;
}

}  // namespace game::GameLevelSaveData
