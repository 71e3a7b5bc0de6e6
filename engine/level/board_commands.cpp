// Opens levels in driver scripts, and shows their boards.
#include "engine/board/live_level.h"
#include "engine/core/level_start.h"
#include "engine/level/board_text.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

Board& level() {
    Board* board = builtBoard();
    if (!board || !board->levelConfig) throw ScriptError("no level is being played");
    return *board;
}

const DriverCommand open("open", "level NUMBER", [](Driver& driver, const ScriptWords& words) {
    LevelStart::choose(words.integer(1));
    loadScene("PlayNew");
    driver.runFrames(2);
    level();
});

const DriverValue board("board", "", [](const ScriptWords&) { return boardText(level()); });

}  // namespace

}  // namespace engine
