// For rules that count what a board holds.
#pragma once

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/pieces/jewel.h"

namespace game {

// Calls visit(element, its type) once for each obstacle and piece, and for all that lies under and over them.
template <class Visit>
void eachElement(const engine::Level& level, Visit visit) {
    for (const platform::Ref<engine::LaidElement>& laid : engine::BoardState::instance().laidElements)
        if (laid && !laid->isGone() && laid->itemConfig()) visit(*laid, laid->itemConfig()->itemType);
    for (int column = 0; column < level.columns; ++column)
        for (int row = 0; row < level.rows; ++row) {
            for (engine::Block* block : {level.middleBlockAt(column, row), level.topBlockAt(column, row)})
                if (block && block->currentCell() == engine::Cell{column, row})
                    visit(*block, block->itemType);
            if (engine::Jewel* piece = level.jewelAt(column, row, false); piece && piece->itemConfig())
                visit(*piece, piece->itemConfig()->itemType);
        }
}

}  // namespace game
