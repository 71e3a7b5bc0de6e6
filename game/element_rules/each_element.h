// For rules that count what a board holds.
#pragma once

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/pieces/kw_jewel.h"

namespace game {

// Calls visit(element, its type) once for each obstacle and piece, and for all that lies under and over them.
template <class Visit>
void eachElement(const engine::Level& level, Visit visit) {
    for (const platform::Ref<engine::LaidEle>& laid : engine::KwMapData::Instance().laidElements)
        if (laid && !laid->IsGone() && laid->itemConfig()) visit(*laid, laid->itemConfig()->itemType);
    for (int column = 0; column < level.Columns; ++column)
        for (int row = 0; row < level.Rows; ++row) {
            for (engine::Block* block :
                 {level.GetMiddleBlockAtLocation(column, row), level.GetTopBlockAtLocation(column, row)})
                if (block && block->GetCurPos() == engine::KwVector2Int{column, row})
                    visit(*block, block->itemType);
            if (engine::Kw_Jewel* piece = level.GetJewel(column, row, false); piece && piece->itemConfig())
                visit(*piece, piece->itemConfig()->itemType);
        }
}

}  // namespace game
