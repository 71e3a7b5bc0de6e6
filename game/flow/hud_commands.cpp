// What driver scripts can change in the bars of a running level.
#include "engine/level/level_controller.h"
#include "engine/level/parts/ending.h"
#include "engine/level/parts/tally.h"
#include "game/flow/game_level_controller.h"
#include "game/hud/mini_games.h"
#include "platform/driver/driver.h"

namespace game {

static const DriverCommand moves("moves", "NUMBER", [](Driver&, const ScriptWords& words) {
    if (!engine::LevelController::current) throw ScriptError("no level is running");
    engine::LevelController::current->tally.setMoves(words.integer(0));
});

static const DriverCommand win("win", "", [](Driver&, const ScriptWords&) {
    if (!engine::LevelController::current) throw ScriptError("no level is running");
    GameLevelController::winAtOnce();
});

static const DriverCommand lose("lose", "", [](Driver&, const ScriptWords&) {
    if (!engine::LevelController::current) throw ScriptError("no level is running");
    engine::LevelController::current->ending.fail(true);
});

// On the map, as from a building.
static const DriverCommand smallGame("smallgame", "LEVEL", [](Driver&, const ScriptWords& words) {
    MiniGamesInviteWindow::open(words.integer(0));
});

}  // namespace game
