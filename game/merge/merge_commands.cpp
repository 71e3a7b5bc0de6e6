// Lines of driver scripts for the merge game's board, whose cells count from 0 at the upper left, row by row.
#include "game/merge/merge_panel.h"
#include "platform/drawing/canvas.h"
#include "platform/driver/driver.h"

namespace game {

namespace {

Vec2 screenPlace(int cell) {
    if (!MergePanel::current) throw ScriptError("the merge game isn't open");
    const Object& cells = MergePanel::current->board();
    return Canvas::rootOf(cells)->worldToScreen(cells.toWorld(MergePanel::placeOf(cell)));
}

const DriverCommand merge("merge", "CELL [CELL]", [](Driver& driver, const ScriptWords& words) {
    const Vec2 from = screenPlace(words.integer(0));
    if (words.count() > 1) return driver.drag(from, screenPlace(words.integer(1)));
    driver.tap(from);
    driver.runFrames(3);
    driver.tap(from);
});

}  // namespace

}  // namespace game
