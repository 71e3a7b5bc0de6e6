// Whenever a board has landed, each piece must stand in its own cell, alone. Those that don't are reported,
// and fail a level test.
#include <cmath>

#include "engine/board/jewel_pool.h"
#include "engine/board/live_level.h"
#include "engine/level/robots.h"
#include "engine/pieces/jewel.h"
#include "game/online/statistics.h"
#include "platform/base/log.h"

namespace tools {

namespace {

using namespace engine;
namespace Statistics = game::Statistics;

void report(std::string_view event, int level, std::string_view what, const std::string& cells) {
    if (cells.empty()) return;
    platform::logError("Level ", level, ": ", what, " ", cells);
    Statistics::reportEvent(event, {{"Err", cells}, {"Level", Statistics::padded(std::to_string(level))}});
}

void reportMisplaced(int level) {
    Grid<bool> seen;
    std::string overlaps, strays;
    for (const Jewel* piece : livePieces()->restingJewels()) {
        if (!piece->inView()) continue;                        // on a screen that is done with
        const Cell cell = cellAt(piece->object().position());  // a wave of air may still sway it a little
        if (seen.get(cell.x, cell.y)) overlaps += concat(cell.x, ",", cell.y, "|");
        seen.set(cell.x, cell.y, true);
        if (cell != piece->currentCell())
            strays += concat(piece->column, ",", piece->row, "|", cell.x, ",", cell.y, "|");
    }
    report(Statistics::levelErrorJewelOverlap, level, "several pieces in", overlaps);
    report(Statistics::levelErrorJewelNotMatch, level, "pieces beside their cells:", strays);
}

const bool installed = (BoardCheck::check = &reportMisplaced);

}  // namespace

}  // namespace tools
