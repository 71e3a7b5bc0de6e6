// What driver scripts can change in the bars of a running level.
#include "engine/level/game_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/hud/header_moves.h"
#include "platform/driver/driver.h"

namespace game {

static const DriverCommand moves("moves", "NUMBER", [](Driver&, const ScriptWords& words) {
    if (!HeaderMoves::current) throw ScriptError("no level is running");
    HeaderMoves::current->SetMoves(words.integer(0));
});

static const DriverCommand win("win", "", [](Driver&, const ScriptWords&) {
    if (!engine::GameManager::current) throw ScriptError("no level is running");
    GameManagerSplit::PassLevel();
});

static const DriverCommand lose("lose", "", [](Driver&, const ScriptWords&) {
    if (!engine::GameManager::current) throw ScriptError("no level is running");
    engine::GameManager::current->OnMissionFailed(true);
});

// On the map, as from a building.
static const DriverCommand smallGame("smallgame", "LEVEL", [](Driver&, const ScriptWords& words) {
    engine::EventSystem::Instance().PushEvent("EVENT_MINIGAMES_TIP", words.integer(0));
});

}  // namespace game
