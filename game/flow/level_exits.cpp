// Leaving a level before its end: by the pause window, for another try, or with the whole game.
#include "engine/core/configure.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/boosters/objectives_new_control.h"
#include "game/config/config_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/home/first_scene.h"
#include "game/level_end/loading_board.h"
#include "game/live/level_event.h"
#include "game/online/fire_base_warp.h"
#include "game/player/level_handle.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"

namespace game {

using namespace engine;
using GameEnum::ConsumeType;

namespace {

VavaraZodadaData& player() { return VavaraZodadaData::Instance(); }

}  // namespace

// The player is asked first.
void GameManagerSplit::OpenLostLifeWin() {
    PopupCreate::OpenPopup(
        Template(player().isTowerLevel() ? "UI/Play/TowerLevelExit" : "UI/Play/LevelEndWindow/LevelLost_1"));
}

void GameManagerSplit::PlayAgain() {
    if (!player().isTowerLevel()) LevelHandle::tellEventsOfLoss();
    GameManager::current->SenData(GameEnum::JSON_MESSAGE_TYPE::Quit);
    LevelHandle::ReportLife();
    // The next try begins anew.
    LevelSaveDataHandler::Instance().DeleteSaveFile();
    // In the tower that is the first level of the floor.
    if (player().isTowerLevel()) return QuitTowerLevel(GameEnum::levelResult::quit);
    KwMapData::Instance().setGameMode(GameEnum::GameModes::Quit);
    // It also comes below the shop: whoever buys no lives is back there.
    Object* again = PopupCreate::OpenPopup(Template("UI/LevelMap/LevelStart/ObjectivesNew"), true);
    again->get<ObjectivesNewControl>()->SetLevelCategory(player().levelCateGory);
    if (!Configure::Instance().canPlay())
        PopupCreate::OpenPopup(Template("keys/windows/shopLife2"), false, "CanvasH");
    LevelEvent::showLosses();
}

void GameManagerSplit::GameQuit() {
    if (player().WaitLoading()) return;
    ++ConfigManager::Instance().levelFuuuConfMan.passLevelCount;
    LevelHandle::tellEventsOfLoss();
    LevelSaveDataHandler::Instance().DeleteSaveFile();
}

void GameManagerSplit::ChangeToLevelMap(std::string_view OpenWin) {
    Transition::LoadLevel(FirstScene::mapOfLevel(), OpenWin);
}

void GameManagerSplit::QuitTowerLevel(GameEnum::levelResult result) {
    LevelHandle::BookTowerLevel(result);
    ChangeToLevelMap("tower");
}

// A save of the level stays: the player may go on with it.
void GameManagerSplit::ProcessOnApplicationQuit() {
    LevelHandle::ReportLife();
    if (player().dataAnalyze.inTowerLevel)
        RozozaDoriData::Instance().SendUserConsumeDataToWeb(
            ConsumeType::towerLevel, int(GameEnum::propsType::pointGoldLife), 1, false);
    LoadingBoard::KeepWatchedVideo();
    const GameEnum::GameModes mode = GameManager::current->GameMode();
    if (mode >= GameEnum::GameModes::Hint && mode <= GameEnum::GameModes::Paused) {
        GameManager::current->SenData(GameEnum::JSON_MESSAGE_TYPE::Exit);
        const bool canGoOn = LevelSaveDataHandler::Instance().IsEnable;
        if (!canGoOn && !player().isTowerLevel()) LevelHandle::tellEventsOfLoss();
    }
    FireBaseWarp::LevelOperation(player().openedLevel, "EXIT");
    RozozaDoriData::Instance().AddTasksWithQuit();
}

}  // namespace game
