// Shows driver scripts the board of a level.
#include "engine/board/live_level.h"
#include "engine/level/board_text.h"
#include "platform/driver/driver.h"

namespace engine {

namespace {

Board& level() {
    Board* board = builtBoard();
    if (!board || !board->levelConfig) throw ScriptError("no level is being played");
    return *board;
}

const DriverValue board("board", "", [](const ScriptWords&) { return boardText(level()); });

}  // namespace

}  // namespace engine
