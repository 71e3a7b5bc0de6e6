// For rules that count what a board holds.
#pragma once

#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"

namespace game {

// Calls visit(element, its type) once for each obstacle and piece, and for all that lies under and over them.
template <class Visit>
void eachElement(const engine::Board& board, Visit visit) {
    for (const platform::Ref<engine::LaidElement>& laid : engine::liveBoard().laidElements)
        if (laid && !laid->isGone() && laid->itemConfig()) visit(*laid, laid->itemConfig()->itemType);
    for (int column = 0; column < board.columns; ++column)
        for (int row = 0; row < board.rows; ++row) {
            for (engine::Block* block : {board.middleBlockAt(column, row), board.topBlockAt(column, row)})
                if (block && block->currentCell() == engine::Cell{column, row})
                    visit(*block, block->itemType);
            if (engine::Jewel* piece = board.jewelAt(column, row); piece && piece->itemConfig())
                visit(*piece, piece->itemConfig()->itemType);
        }
}

}  // namespace game
