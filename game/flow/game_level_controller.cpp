#include "game/flow/game_level_controller.h"

#include "engine/board/block.h"
#include "engine/core/player.h"
#include "engine/core/run_state.h"
#include "engine/level/display_size.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_progress.h"
#include "engine/level/play_scene.h"
#include "game/config/tables.h"
#include "game/events/tower/tower_data.h"
#include "game/home/game_events.h"
#include "game/hooks.h"
#include "game/level_end/out_of_moves_window.h"
#include "game/live/level_event.h"
#include "game/obstacles/falling_obstacle.h"
#include "game/online/play_counts.h"
#include "game/online/remote_config.h"
#include "game/player/level_booking.h"
#include "game/player/mini_game.h"
#include "game/player/player_goods.h"
#include "platform/drawing/screen.h"

namespace game {

using namespace engine;

DESCRIBE(GameLevelController) {}

namespace {

using Split = GameLevelController;

// Up and down only: it comes in from the side later, or has come.
void fitCamera(float offset) {
    const Level& level = *LevelController::current->level;
    DisplaySize* display = LevelController::current->displaySize();
    if (!display) return;
    if (level.tallLevel.screenIndex == -1) {
        Object& camera = display->uiCamera->object();
        const float x = camera.position().x;
        display->fitCamera(level.levelConfig->visibleBox, offset, false);
        camera.setPosition({x, camera.position().y, camera.position().z});
        return;
    }
    display->fitCameraToTallLevel(level.tallLevel.currentScreenBottom(), level.tallLevel.currentScreenTop(),
                                  level.columns, offset, true, false);
}

// A banner takes more of a slim screen.
float bannerOffset() {
    const Vec2 screen = Screen::shared().size();
    return Split::cameraOffsetForBanner * (1 + screen.y / screen.x - 1.78f);
}

const Hooks::Fill fitting(Hooks::bannerCame, [] {
    if (Split::current) Split::current->placeCamera();
});

bool isPlayed() { return BoardState::instance().gameMode() == GameEnum::GameModes::Play; }

// Notes what is left to do at that number of moves.
int sampleWork(int movesLeft) {
    LevelProgress::noteSample(movesLeft, LevelController::current->level->maxMoves);
    return movesLeft;
}

}  // namespace

const EventTable<GameLevelController> GameLevelController::events = {
    {"EVENT_GAMEMANAGER_STARTGAME", [](Split& s, const Payload&) { s.startLevel(); }},
    {"GAME_IS_READYFOR_PLAY",
     [](Split&, const Payload&) {
         if (!OutOfMovesWindow::giveKeptMoves() && LevelController::current)
             LevelController::current->reshuffleIfStuck();
     }},
    {"EVENT_CREATE_GAMEBACKGROUND", [](Split& s, const Payload&) { s.createBackground(); }},
    {"EVENT_CREATE_HINTMANAGER", [](Split&, const Payload&) { createTutorial(); }},
    {"EVENT_SET_SHINE_TIMER", [](Split& s, const Payload&) { s.idleTime_ = 0; }},
    {"EVENT_ON_TOUCH", [](Split& s, const Payload& p) { s.touch(p[0].asVec3().xy()); }},
    {"UPDATE_MULDISPLAY_INDEX",
     [](Split&, const Payload& p) {
         LevelController& controller = *LevelController::current;
         LevelBooking::bringIntoView(*controller.level, p[0].asInt(), p[1].asInt());
         if (p[2].asBool()) controller.resolveBestMatch();
     }},
    {"EVENT_GAMEMANAGER_SPAWN_COMPLETE",
     [](Split& s, const Payload& p) {
         if (p[0].asBool()) s.difficulty_.moved(sampleWork(BoardState::instance().run.movesLeft));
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
    {"EVENT_START_AUTO_PROCESS", [](Split& s, const Payload& p) { s.startElementTurns(p[0].asBool()); }},

    {"EVENT_MISSILE_ATTACK",
     [](Split& s, const Payload& p) {
         s.start(s.flyMissile(p[0].asObject(), p[1].asBool(), p[2].as<MissileInfo>()));
     }},
    {"EVENT_MISSILE_LAUNCHER_ATTACK",
     [](Split& s, const Payload& p) {
         std::vector<Ref<Object>> missiles;
         for (const Value& missile : p.all()) missiles.push_back(missile.asObject());
         s.start(s.launchMissiles(std::move(missiles)));
     }},
    {"EVENT_DARTS_ATTACK",
     [](Split& s, const Payload& p) { s.start(s.throwDart(p[0].asObject(), p[1].asBool())); }},

    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](Split& s, const Payload&) {
         if (MiniGame::isPlaying) s.start(s.endMiniGame(false));
     }},
    {"EVENT_PRE_LEVEL_WATCHAD_BUY5MOVES", [](Split&, const Payload&) { offerMovesForVideo(); }},
    {"EVENT_SHOW_INTERSTITIAL_VIDEO", [](Split&, const Payload&) { showInterstitialVideo(); }},
    {"EVENT_OPEN_CROWNRANKING", [](Split& s, const Payload& p) { s.openCrownRanking(p); }},

    {"EVENT_PROCESS_LEVELCOMPLETE", [](Split& s, const Payload&) { s.start(s.onLevelCompleted()); }},
    {"EVENT_GAMEMANAGER_QUICKEND", [](Split& s, const Payload& p) { s.bookQuickEnd(p[0].asInt()); }},
    {"EVENT_LEVEL_END_CAMERA_MOVEUP_START", [](Split& s, const Payload&) { s.start(s.moveBackgroundOut()); }},
    {"EVENT_LEVEL_END", [](Split& s, const Payload&) { s.start(s.endLevel()); }},
    {"EVENT_INTERSTITIAL_CLOSE", [](Split& s, const Payload&) { s.interstitialsShowing_ = false; }},
    {"EVENT_LEVEL_END_FAIL",
     [](Split&, const Payload&) {
         GameEvents::openLevelEndWindow();
         EventSystem::instance().sendLater("EVENT_LEVEL_END", ValueList{});
     }},

    {"EVENT_STOP_LEVEL", [](Split&, const Payload&) { openLostLifeWindow(); }},
    {"EVENT_PLAY_AGAIN", [](Split&, const Payload&) { playAgain(); }},
    {"EVENT_QUIT_MAP", [](Split&, const Payload&) { quitLevel(); }},
    {"EVENT_GAME_QUIT_WAIT", [](Split&, const Payload&) { goToMap(); }},
    {"EVENT_QUIT_TOWER_LEVEL",
     [](Split&, const Payload& p) { quitTowerLevel(p[1].as<GameEnum::LevelResult>()); }},
    {"EVENT_GAMEMAN_ONAPPLICATIONQUIT", [](Split&, const Payload&) { reportQuit(); }},

    {"EVENT_CHANGE_PROPS_COUNT",
     [](Split&, const Payload& p) {
         PlayerGoods::instance().change(p[0].as<GameEnum::GoodsType>(), p[1].asInt(), 0);
     }},
    {"EVENT_SEND_CONSUMEDATA_TO_WEB",
     [](Split&, const Payload& p) {
         PlayerGoods::instance().reportSpending(p[0].as<GameEnum::ConsumeType>(), p[1].asInt(), p[2].asInt(),
                                                p[3].asBool());
     }},
};

void GameLevelController::onCreate() {
    current = this;
    events.registerFor(*this);
}

void GameLevelController::startLevel() {
    LevelController& controller = *LevelController::current;
    controller.hitCell = LevelBooking::onHit;
    controller.placeBoosters = LevelBooking::handOutBoosters;

    const int number = RunState::currentLevel;
    if (number == 2 || number == 3) RemoteConfig::fetch();
    if (Player::instance().isTowerLevel()) {
        TowerData& tower = TowerData::instance();
        tower.levelIsRunning = 1;
        Player::instance().dataAnalyze.setLastTowerLevelId(tower.floorIndex, tower.levelIndex);
    } else {
        Player::instance().dataAnalyze.lastLevelId = number;
    }
    LevelEvent::tellBegun();
    PlayCounts::instance().noteStart();
    Player::instance().reportsNearWins = false;
    difficulty_.begin(number);

    placeCamera();
}

void GameLevelController::placeCamera() const {
    // A small game is played above the board, and leaves less room for it on a broad screen.
    constexpr float broadScreen = 1.5f, smaller = 1.1f;
    const Vec2 screen = Screen::shared().size();
    const bool isGame = MiniGame::isPlaying, isBroad = screen.y < broadScreen * screen.x;
    if (DisplaySize* display = LevelController::current->displaySize())
        display->distance = isGame && isBroad ? smaller : 1;
    const float lower = !isGame ? 0 : isBroad ? 3.8f : 3;
    fitCamera(lower + (BoardState::instance().showsBanner ? bannerOffset() : 0));
}

void GameLevelController::createBackground() {
    const PlayScene* scene = PlayScene::instance();
    const BackgroundTable& backgrounds = Tables::instance().backgroundTable;
    const Template picture("UI/LevelMap/Background/" +
                           std::string(backgrounds.backgroundOf(RunState::currentLevel)));
    if (scene && scene->mainCanvas) gameBackground_ = clone(picture, scene->mainCanvas.get());
}

void GameLevelController::touch(Vec2 point) const {
    const int column = int(std::floor(point.x + 0.5f)), row = int(std::floor(point.y + 0.5f));
    const Level& level = *LevelController::current->level;
    if (Cover* cover = BoardState::instance().coverAt(column, row))
        cover->onTouch();
    else if (Block* block = level.blockAtPosition(Vec3(point)))
        block->onTouch();
    if (auto* piece = dynamic_cast<FallingObstacle*>(level.jewelAt(column, row, false))) piece->onTouched();
}

}  // namespace game
