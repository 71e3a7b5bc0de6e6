// Opens levels in driver scripts, and shows their boards.
#include "engine/board/level.h"
#include "engine/core/hooks.h"
#include "engine/core/level_start.h"
#include "engine/level/board_text.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

Level& level() {
    Level* played = BoardHooks::instance().level();
    if (!played || !played->levelConfig) throw ScriptError("no level is being played");
    return *played;
}

const DriverCommand open("open", "level NUMBER", [](Driver& driver, const ScriptWords& words) {
    LevelStart::chosen.number = words.integer(1);
    loadScene("PlayNew");
    driver.runFrames(2);
    level();
});

const DriverValue board("board", "", [](const ScriptWords&) { return boardText(level()); });

}  // namespace

}  // namespace engine
