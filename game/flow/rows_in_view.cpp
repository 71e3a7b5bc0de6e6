// Levels that are taller than the screen: only the rows that are shown take part in the game.
#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/pieces/jewel.h"
#include "game/player/level_booking.h"

namespace game::LevelBooking {

using namespace engine;

void bringIntoView(Level& level, int pBottom, int pTop) {
    BoardState& map = BoardState::instance();
    map.bottom = pBottom, map.top = pTop;
    level.levelData->setRowsInView(pTop, pBottom);
    for (int column = 0; column < level.columns; ++column)
        for (int row = 0; row < level.rows; ++row) {
            const bool shown = pBottom <= row && row <= pTop;
            if (Block* block = level.topBlockAt(column, row)) block->inViewOfTallLevel = shown;
            if (Block* block = level.middleBlockAt(column, row)) block->inViewOfTallLevel = shown;
            if (Jewel* jewel = level.jewelAt(column, row, false)) jewel->inViewOfTallLevel = shown;
            if (GroundElement* ground = map.underGroundAt(column, row)) ground->inView = shown;
            for (bool horizontal : {true, false})
                if (Rope* rope = map.ropeAt(column, row, horizontal)) rope->inView = shown;
        }
    level.levelData->updateGravity(pBottom, pTop);
}

}  // namespace game::LevelBooking
