// From the first frame of the play scene to the first move of the player.
#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/target_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/display_size.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "engine/level/robots.h"
#include "engine/pieces/control_kit.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/kw_jewel_drop_manager.h"
#include "engine/pieces/move_des_data.h"
#include "platform/app/application.h"
#include "platform/base/clock.h"
#include "platform/sound/audio_source.h"

namespace engine {

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

}  // namespace

void GameManager::onStart() {
    Application::shared().pictureRate = std::max(Configure::Instance().frame_number.get(), 0);
    if (ControlKit* control = findComponent<ControlKit>())
        control->OnSwipe = [this](const Gesture& gesture) { OnSwipe(gesture); };
    StartGame();
}

void GameManager::clearLastLevel() {
    KwMapData& map = KwMapData::Instance();
    map.createBySaveData = false;
    jewelDropManager->ClearDropSameColorDict();
    ItemStatistics::Clear();
    map.ComboCount = 0;
    Kw_Jewel::JewelLockIds.clear();
    map.ClearJumperLockCell();
    setGameMode(GameEnum::GameModes::Init);
    map.ejectCount = 0;
}

void GameManager::StartGame() {
    KwMapData& map = KwMapData::Instance();
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    LevelSaveDataHandler& saved = LevelSaveDataHandler::Instance();

    initing_ = true;
    bus().PushSynchronizationEvent("EVENT_HIDE_AD_BANNER");
    clearLastLevel();

    const int number = KwGameData::CurrentLevel;
    level = std::make_unique<Level>(number, player.levelCateGory);
    if (!level->levConfig) {  // nothing to play; the log says why
        setGameMode(GameEnum::GameModes::Quit);
        start(waitForQuit());
        return;
    }
    decayDropInfoMan.Init();
    if (saved.HasSaveData) {
        saved.SetBySaveData(*this);
    } else {
        map.moveCount = level->MaxMoves;
        SetDropDecayNum();
    }
    EngineAssetManager::Instance().PreLoad(level->levConfig->GetLevelItemTypes());
    player.lastLevelId = number;
    MoveDesData::Instance().ResetPieceMap();
    player.buyMoveTimesCurLevel = 0;

    bus().PushSynchronizationEvent("EVENT_GAMEMANAGER_STARTGAME", number);
    poolManager->SetColorPoolCurrentLevelWithOutDecay(GetJewelCanDrop());
    poolManager->ClearJewelArray(level->Columns, level->Rows);
    Object* music = findObject("BackgroundMusic");
    levelMusic_ = music ? music->get<AudioSource>() : nullptr;
    bus().PushSynchronizationEvent("EVENT_SET_HEADER_GO_VISIBLE", false);
    bus().PushSynchronizationEvent("EVENT_CREATE_GAMEBACKGROUND");

    testMode |= Configure::Instance().AutoRunLevel;
    hintDelay = fullHintDelay();
    map.allowMove = false;
    start(saved.HasSaveData ? SpawnBySaveData() : Spawn(true, false));
    start(FistGoIn());
    logStep("enter");
}

void GameManager::logStep(std::string_view step) const {
    bus().PushEvent("EVENT_FIRBASELOGEVENT_STRING", "s6_level_action_operation", KwGameData::CurrentLevel,
                    step);
}

void GameManager::showMovesOrTime() {
    const bool timed = level->TimeLimit > 0;
    if (!timed && level->MaxMoves <= 0) return;
    showInScene(&PlayNewSceneObjs::HeaderTimerObj, timed);
    showInScene(&PlayNewSceneObjs::HeaderMovesObj, !timed);
    if (!timed) bus().PushSynchronizationEvent("EVENT_HEADERMOVE_SETMOVE", KwMapData::Instance().moveCount);
}

bool GameManager::beginsWithTutorial() const {
    return level->ShowHint && !VavaraZodadaData::Instance().isLoopLevel() &&
           !Configure::Instance().AutoRunLevel && !AutoTestRobot::testing && !ScreenShotRobot::cuting &&
           !KwMapData::Instance().createBySaveData;
}

// The deal runs beside this; its frames are fewer than the waits here, so that all pieces are there to pop
// up.
Sequence GameManager::FistGoIn() {
    using enum GameEnum::GameModes;
    const bool testing = AutoTestRobot::testing;

    bus().PushSynchronizationEvent("EVENT_SET_HEADER_GO_VISIBLE", true);
    showMovesOrTime();
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    const bool showsGoals = !testing || AutoTestRobot::testType != 0;
    headerTargetIsShowing = showsGoals && scene && scene->GameHeaderObj;  // until its panel has hidden itself

    const SequenceHandle ground = start(showGround(showsGoals));
    if (showsGoals) {
        bus().PushEvent("EVENT_SHOW_HEADER_TARGET");
        if (!AutoTestRobot::isMiniGame) {
            co_await seconds(1.33);
            if (VavaraZodadaData::Instance().GetOpendedLevel() != 1) playSound("ReadyGoSound");
            co_await seconds(0.4);
        }
        logStep("target");
    }
    co_await ground;
    co_await start(popUpPieces());
    logStep("matchmap");

    if (level->IsMulDisplay()) {
        setGameMode(MulDisplayMoveing);
        const auto arrived = [](bool) { bus().PushEvent("EVENT_GAMEMANAGER_SETGAMEMODE", Play); };
        level->mulDisplay.MoveToFirst(*displaySize(), arrived, DisplaySize::Y_OFFSET_MulDisplay_MoveToTop);
        co_await until([this] { return GameMode() != MulDisplayMoveing; });
    }
    ProcessBestMatch();  // a saved level may go on with the next screen
    FirstValidOperation();
    initing_ = false;
    bus().PushSynchronizationEvent("EVENT_PRE_LEVEL_WATCHAD_BUY5MOVES");
    co_await nextFrame();
    co_await until([] { return !findObject("WatchAdBuyFiveMoves(Clone)"); });

    if (beginsWithTutorial()) {
        setGameMode(Hint);
        bus().PushSynchronizationEvent("EVENT_CREATE_HINTMANAGER");
    } else {
        co_await until([this] { return IsLanded(); });
        // The first matches of a saved board may have won it.
        const bool boostersPlaced =
            !hasEnded() && OnProcessUsedItemWhenGameStartEvent && OnProcessUsedItemWhenGameStartEvent();
        // The camera may be on its way to the next screen already, and sets the mode when it arrives.
        if (!hasEnded() && GameMode() != MulDisplayMoveing) setGameMode(Play);
        if (!boostersPlaced && !hasEnded() && isQuiet())
            LevelSaveDataHandler::Instance().TakeLevelSnapshot(*this);
    }
    bus().PushEvent("GAME_IS_READYFOR_PLAY");
    someJewelMoved = false;
    conveyoringCount = 0;
    KwMapData::Instance().visiableMoveCount = 0;
    if (testing && AutoTestRobot::StartTest) AutoTestRobot::StartTest(level->MaxMoves, level->MaxMoves / 5);
    if (ScreenShotRobot::cuting && ScreenShotRobot::StartTest) ScreenShotRobot::StartTest();
}

// The empty board lies behind the goals as soon as it is dealt.
Sequence GameManager::showGround(bool behindGoals) {
    if (behindGoals) {
        const double latest = gameClock().now() + 1.7;  // while they go
        co_await until([&] { return (GameRunning && isQuiet()) || gameClock().now() >= latest; });
        SetAll_JewelAndBlock_Invisible();
    }
    const int screen = level->mulDisplay.curIndex;
    const KwRect box = screen == -1 ? level->levConfig->visibleBox : KwRect();
    if (DisplaySize* display = displaySize()) {
        display->StartGameCameraMoveIn(screen, box, level->Columns);
        display->growIn();
    }
    const Object* ground = LevelBackgroundDisplay::container();
    if (auto* player = ground ? ground->get<ClipPlayer>() : nullptr) player->play("Appear");
    co_await nextFrame();
}

// In rings from the middle of the board.
Sequence GameManager::popUpPieces() {
    // Everything in half cells, as the middle may lie between two.
    int middleX = 8, middleY = 8;
    if (level->mulDisplay.curIndex == -1) {
        const KwRect& box = level->levConfig->visibleBox;
        middleX = int(std::lround(2 * box.xMin() + box.width())) - 1;
        middleY = int(std::lround(2 * box.yMin() + box.height())) - 1;
    }
    constexpr int rings = 12;
    for (int radius = 0; radius < rings; ++radius) {
        bool any = false;
        for (int x = -radius; x <= radius; ++x)
            for (int y = -radius; y <= radius; ++y) {
                if (std::max(std::abs(x), std::abs(y)) != radius) continue;
                if ((middleX + x) % 2 || (middleY + y) % 2) continue;
                any |= popUpCell({(middleX + x) / 2, (middleY + y) / 2});
            }
        if (any) co_await seconds(0.08);
    }
    co_await seconds(0.3);
}

void GameManager::FirstValidOperation() {
    // These cost nothing.
    if (AutoTestRobot::isMiniGame || KwMapData::Instance().IsLevelType(GameEnum::TargetType::Gold)) return;
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    const auto spend = [&](GameEnum::ITEM_ID life) {
        // One that goes on after the program had ended was paid for when it began.
        if (KwMapData::Instance().createBySaveData) return;
        player.ItemsUpdate(life, GameEnum::OutputType::none, -1);
        const bool unlimited =
            life == GameEnum::ITEM_ID::PointLife && Configure::Instance().timerInfinite() > 0;
        LevelSaveDataHandler& saved = LevelSaveDataHandler::Instance();
        if (saved.IsEnable) saved.paidLife = unlimited ? 0 : int(life);
    };
    if (player.isTowerLevel()) {
        spend(GameEnum::ITEM_ID::PointGoldLife);
        player.dataAnalyze.inTowerLevel = true;
        return;
    }
    constexpr int lastFreeLevel = 3;
    if (KwGameData::CurrentLevel > lastFreeLevel) spend(GameEnum::ITEM_ID::PointLife);
    (player.isLoopLevel() ? player.dataAnalyze.inLoopLevel : player.dataAnalyze.inLevel) = true;
}

}  // namespace engine
