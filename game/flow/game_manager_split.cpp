#include "game/flow/game_manager_split.h"

#include "engine/board/block.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/display_size.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_map_progress.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/config/config_manager.h"
#include "game/events/tower/tower_data.h"
#include "game/home/game_event_process.h"
#include "game/hooks.h"
#include "game/hud/header_moves.h"
#include "game/level_end/loading_board.h"
#include "game/live/level_event.h"
#include "game/obstacles/ele_drop_block.h"
#include "game/online/fire_base_remote_config_warp.h"
#include "game/online/session_manager.h"
#include "game/player/game_watcher.h"
#include "game/player/level_handle.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/drawing/screen.h"

namespace game {

using namespace engine;

DESCRIBE(GameManagerSplit) {}

namespace {

using Split = GameManagerSplit;

// Up and down only: it comes in from the side later, or has come.
void fitCamera(float offset) {
    const Level& level = *GameManager::current->level;
    DisplaySize* display = GameManager::current->displaySize();
    if (!display) return;
    if (level.mulDisplay.curIndex == -1) {
        Object& camera = display->uiCamera->object();
        const float x = camera.position().x;
        display->ChangeCameraSize(level.levConfig->visibleBox, offset, false);
        camera.setPosition({x, camera.position().y, camera.position().z});
        return;
    }
    display->ChangeCameraSizeMulDisplay(level.mulDisplay.GetCurDisplayBottom(),
                                        level.mulDisplay.GetCurDisplayTop(), level.Columns, offset, true,
                                        false);
}

// A banner takes more of a slim screen.
float bannerOffset() {
    const Vec2 screen = Screen::shared().size();
    return Split::CAMERA_Y_OFFSET_BANNER * (1 + screen.y / screen.x - 1.78f);
}

const Hooks::Fill fitting(Hooks::bannerCame, [] {
    if (Split::current) Split::current->UpdateCameraShowBanner();
});

bool isPlayed() { return KwMapData::Instance().gameMode() == GameEnum::GameModes::Play; }

// Notes what is left to do at that number of moves.
int sampleWork(int movesLeft) {
    const HeaderMoves* moves = HeaderMoves::current.get();
    KwMapProgress::setFuuuLifeArray(movesLeft, GameManager::current->level->MaxMoves,
                                    moves && moves->Buy_addMoveCount_RECORD > 0);
    return movesLeft;
}

}  // namespace

const EventTable<GameManagerSplit> GameManagerSplit::events = {
    {"EVENT_GAMEMANAGER_STARTGAME", [](Split& s, const Payload&) { s.startLevel(); }},
    {"GAME_IS_READYFOR_PLAY",
     [](Split&, const Payload&) {
         if (!LoadingBoard::GiveKeptMoves() && GameManager::current) GameManager::current->CheckNoMoreMoves();
     }},
    {"EVENT_CREATE_GAMEBACKGROUND", [](Split& s, const Payload&) { s.createBackground(); }},
    {"EVENT_CREATE_HINTMANAGER", [](Split&, const Payload&) { createTutorial(); }},
    {"EVENT_SET_SHINE_TIMER", [](Split& s, const Payload&) { s.idleTime_ = 0; }},
    {"EVENT_ON_TOUCH", [](Split& s, const Payload& p) { s.touch(p[0].asVec3().xy()); }},
    {"UPDATE_MULDISPLAY_INDEX",
     [](Split&, const Payload& p) {
         GameManager& controller = *GameManager::current;
         LevelHandle::UpdateInView(*controller.level, p[0].asInt(), p[1].asInt());
         if (p[2].asBool()) controller.ProcessBestMatch();
     }},
    {"EVENT_GAMEMANAGER_SPAWN_COMPLETE",
     [](Split& s, const Payload& p) {
         if (p[0].asBool()) s.difficulty_.moved(sampleWork(KwMapData::Instance().moveCount));
     }},
    {"EVENT_ON_MOVE_CHANGED",
     [](Split& s, const Payload& p) {
         if (isPlayed()) s.difficulty_.moved(sampleWork(p[0].asInt()));
     }},
    {"EVENT_FUUU_AUTOMATCH_POWERUP_USE",
     [](Split& s, const Payload& p) {
         if (isPlayed()) s.difficulty_.powerUpsUsed(p[0].asInt());
     }},
    {"EVENT_FUUU_AUTOMATCH_POWERUP_FORM",
     [](Split& s, const Payload&) {
         if (isPlayed()) s.difficulty_.powerUpFormed();
     }},
    {"EVENT_START_AUTO_PROCESS", [](Split& s, const Payload& p) { s.StartAutoProcessCo(p[0].asBool()); }},

    {"EVENT_MISSILE_ATTACK",
     [](Split& s, const Payload& p) {
         s.start(s.MissileAttack(p[0].asObject(), p[1].asBool(), p[2].as<Missileinfo>()));
     }},
    {"EVENT_MISSILE_LAUNCHER_ATTACK",
     [](Split& s, const Payload& p) {
         std::vector<Ref<Object>> missiles;
         for (const Value& missile : p.all()) missiles.push_back(missile.asObject());
         s.start(s.MissileLauncherAttack(std::move(missiles)));
     }},
    {"EVENT_DARTS_ATTACK",
     [](Split& s, const Payload& p) { s.start(s.DartsAttack(p[0].asObject(), p[1].asBool())); }},

    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](Split& s, const Payload&) {
         if (MiniGamesConfig::IsGamesLevel) s.start(s.endMiniGame(false));
     }},
    {"EVENT_PRE_LEVEL_WATCHAD_BUY5MOVES", [](Split&, const Payload&) { OpenWatchAdBuyFiveMovesDlg(); }},
    {"EVENT_SHOW_INTERSTITIAL_VIDEO", [](Split&, const Payload&) { ShowInterstitialVideo(); }},
    {"EVENT_OPEN_CROWNRANKING", [](Split& s, const Payload& p) { s.OpenCrownRankingDlg(p); }},

    {"EVENT_PROCESS_LEVELCOMPLETE", [](Split& s, const Payload&) { s.start(s.OnLevelCompleted()); }},
    {"EVENT_GAMEMANAGER_QUICKEND", [](Split& s, const Payload& p) { s.QuickEndProcess(p[0].asInt()); }},
    {"EVENT_LEVEL_END_CAMERA_MOVEUP_START", [](Split& s, const Payload&) { s.start(s.BackGroundMoveOut()); }},
    {"EVENT_LEVEL_END", [](Split& s, const Payload&) { s.start(s.LevelEndEventProcess()); }},
    {"EVENT_INTERSTITIAL_CLOSE", [](Split& s, const Payload&) { s.interstitials_showing_ = false; }},
    {"EVENT_LEVEL_END_FAIL",
     [](Split&, const Payload&) {
         GameEventProcess::OpenLevelEndDlg();
         EventSystem::Instance().PushDelayEvent("EVENT_LEVEL_END", ValueList{});
     }},

    {"EVENT_STOP_LEVEL", [](Split&, const Payload&) { OpenLostLifeWin(); }},
    {"EVENT_PLAY_AGAIN", [](Split&, const Payload&) { PlayAgain(); }},
    {"EVENT_QUIT_MAP", [](Split&, const Payload&) { GameQuit(); }},
    {"EVENT_GAME_QUIT_WAIT", [](Split&, const Payload&) { ChangeToLevelMap(); }},
    {"EVENT_QUIT_TOWER_LEVEL",
     [](Split&, const Payload& p) { QuitTowerLevel(p[1].as<GameEnum::levelResult>()); }},
    {"EVENT_GAMEMAN_ONAPPLICATIONQUIT", [](Split&, const Payload&) { ProcessOnApplicationQuit(); }},

    {"EVENT_CHANGE_PROPS_COUNT",
     [](Split&, const Payload& p) {
         RozozaDoriData::Instance().ChangePropsCount(p[0].as<GameEnum::propsType>(), p[1].asInt(), 0);
     }},
    {"EVENT_SEND_CONSUMEDATA_TO_WEB",
     [](Split&, const Payload& p) {
         RozozaDoriData::Instance().SendUserConsumeDataToWeb(p[0].as<GameEnum::ConsumeType>(), p[1].asInt(),
                                                             p[2].asInt(), p[3].asBool());
     }},
};

void GameManagerSplit::onCreate() {
    current = this;
    events.registerFor(*this);
}

void GameManagerSplit::startLevel() {
    GameManager& controller = *GameManager::current;
    controller.OnHitEvent = LevelHandle::OnHit;
    controller.OnProcessUsedItemWhenGameStartEvent = LevelHandle::ProcessUsedItemWhenGameStart;

    const int number = KwGameData::CurrentLevel;
    if (number == 2 || number == 3) FireBaseRemoteConfigWarp::ReSet();
    if (VavaraZodadaData::Instance().isTowerLevel()) {
        TowerData& tower = TowerData::Instance();
        tower.IsQuitInLevel = 1;
        VavaraZodadaData::Instance().dataAnalyze.SetLastTowerLevelId(tower.curFloorIndex,
                                                                     tower.curLevelIndex);
    } else {
        VavaraZodadaData::Instance().dataAnalyze.lastLevelId = number;
    }
    LevelEvent::tellBegun();
    SessionManager::Instance().OnLevelStart();
    VavaraZodadaData::Instance().isNeedToSendFuuu = false;
    difficulty_.Begin(number);

    UpdateCameraShowBanner();

    const LevelSaveDataHandler& handler = LevelSaveDataHandler::Instance();
    const LevelSaveData saved = handler.HasSaveData ? handler.levelSaveData : LevelSaveData();
    const auto savedNumber = [&handler](std::string_view key, int otherwise) {
        const Json* value = handler.HasSaveData ? handler.GetCumstomData(key) : nullptr;
        return value && value->is_number() ? value->get<int>() : otherwise;
    };
    Configure::Instance().AddMoveFailId = saved.AddMoveFailId;
    Configure::Instance().AddMoveTimes = saved.AddMoveTimes;
    VavaraZodadaData::Instance().buyMoveTimesCurLevel = saved.buyMoveTimesCurLevel;
    GameWatcher::failPackBuyCount = savedNumber("failPackBuyCount", 0);
    GameManager::current->UseStepNum = savedNumber("movesUsed", 0);
    KwMapProgress::setWorkAtStart(savedNumber("workAtStart", -1));
}

void GameManagerSplit::UpdateCameraShowBanner() const {
    // A small game is played above the board, and leaves less room for it on a broad screen.
    constexpr float broadScreen = 1.5f, smaller = 1.1f;
    const Vec2 screen = Screen::shared().size();
    const bool isGame = MiniGamesConfig::IsGamesLevel, isBroad = screen.y < broadScreen * screen.x;
    if (DisplaySize* display = GameManager::current->displaySize())
        display->distance = isGame && isBroad ? smaller : 1;
    const float lower = !isGame ? 0 : isBroad ? 3.8f : 3;
    fitCamera(lower + (KwMapData::Instance().isShowBannerInLevel ? bannerOffset() : 0));
}

void GameManagerSplit::createBackground() {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    const BackgroundConfMan& backgrounds = ConfigManager::Instance().backgroundConfMan;
    const Template picture("UI/LevelMap/Background/" +
                           std::string(backgrounds.GetBackground(KwGameData::CurrentLevel)));
    if (scene && scene->mainCanvs) GameBackground_ = clone(picture, scene->mainCanvs.get());
}

void GameManagerSplit::touch(Vec2 point) const {
    const int column = int(std::floor(point.x + 0.5f)), row = int(std::floor(point.y + 0.5f));
    const Level& level = *GameManager::current->level;
    if (EleCoverBase* cover = KwMapData::Instance().GetEleCoverBaseAtLocation(column, row))
        cover->OnTouch();
    else if (Block* block = level.GetBlockAtPosition(Vec3(point)))
        block->OnTouch();
    if (auto* piece = dynamic_cast<EleDropBlock*>(level.GetJewel(column, row, false)))
        piece->OnTouchDropBlock();
}

}  // namespace game
