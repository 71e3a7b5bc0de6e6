// The game's turn: whenever the board has come to rest, elements do what they do by themselves, and the board
// looks for matches again. When nobody has anything to do, the player goes on.
#include "engine/core/configure.h"
#include "engine/level/game_manager.h"
#include "game/boosters/begin_item_win.h"
#include "game/element_rules/turn_step.h"
#include "game/flow/ai_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/obstacles/groups/ele_puzzle.h"
#include "game/player/game_watcher.h"
#include "game/player/level_look.h"
#include "game/player/mini_games_config.h"

namespace game {

using namespace engine;

namespace {

KwMapData& map() { return KwMapData::Instance(); }

// Boosters chosen before the level come onto the board in its first rest.
bool placesBoosters(GameManager& controller) {
    return controller.GameMode() == GameEnum::GameModes::Play &&
           controller.OnProcessUsedItemWhenGameStartEvent && controller.OnProcessUsedItemWhenGameStartEvent();
}

}  // namespace

void GameManagerSplit::StartAutoProcessCo(bool spawning) {
    GameManager& controller = *GameManager::current;
    const bool rests = controller.isQuiet() && controller.GameMode() == GameEnum::GameModes::Play;
    if (map().hitingAll || turn_.running() || !(spawning || rests)) return;

    if (controller.GameMode() == GameEnum::GameModes::Play) {
        difficulty_.Check(map().moveCount);
        if (Configure::Instance().AutoRunLevel && AiManager::DirectPassLevel) PassLevel();
    }
    if (TurnStep::anyNeeded(controller.visiableMove))
        turn_ = start(ProcessAuto());
    else if (controller.level->ShowHint)
        waitForTutorial();
    else if (!placesBoosters(controller))
        controller.CheckNoMoreMoves();
}

// The steps of a tutorial still change the board, and the level doesn't end between them.
void GameManagerSplit::waitForTutorial() {
    if (GameManager::current->GameMode() == GameEnum::GameModes::Play && !landing_.running())
        landing_ = start(WaitForGamemanagerLanded());
}

Sequence GameManagerSplit::WaitForGamemanagerLanded() {
    co_await nextFrame();
    co_await nextFrame();
    co_await until([] { return map().IsMapLanded(); });
    GameManager& controller = *GameManager::current;
    if (!placesBoosters(controller)) controller.CheckNoMoreMoves();
}

Sequence GameManagerSplit::ProcessAuto() {
    // Whoever holds the pieces lets the board look for matches afterwards, and it comes back here.
    if (map().eventCountSkipJewelUpdate != 0) co_return;
    const Ref<GameManager> controller = GameManager::current;
    controller->setIsLanded(false);
    const bool playerMoved = std::exchange(controller->visiableMove, false);
    for (const TurnStep* step : TurnStep::all())
        if (step->needed(playerMoved)) co_await start(step->run(*this));
    controller->setIsLanded(true);
    turn_ = {};
    if (!placesBoosters(*controller)) controller->ProcessBestMatch();
}

bool GameManagerSplit::IsLevelCompleted() {
    const GameManager* controller = GameManager::current.get();
    Level* level = controller ? controller->getLevel() : nullptr;
    if (!level) return false;
    // Gold levels are played for what their moves bring.
    const bool played = isGoldLevel() && level->MaxMoves > 0 && map().moveCount < 1;
    if (played || MiniGamesConfig::IsEndGame) return true;
    return (level->TargetScore <= 0 || map().score >= level->TargetScore) && level->IsGetAllTarget() &&
           (!level->PuzzleHide || PuzzleHandle::IsAllPuzzleSolved());
}

void GameManagerSplit::PassLevel() {
    if (!GameManager::current || !GameManager::current->level) return;  // testers press it at any time
    GameManager& controller = *GameManager::current;
    map().score = std::max(map().score, controller.level->TargetScore);
    auto& targets = map().targetInfoDict;
    for (auto target = targets.begin(); target != targets.end(); ++target)
        target.value().currentNum = target.value().targetNum;
    if (controller.IsLevelCompleted()) controller.QuickEndFun();
}

bool GameManagerSplit::IsSomeThingRunning() {
    return BeginItemWinControl::current || TurnStep::anyNeeded(false);
}

}  // namespace game
