// Levels that are taller than the screen: only the rows that are shown take part in the game.
#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/pieces/kw_jewel.h"
#include "game/player/level_handle.h"

namespace game::LevelHandle {

using namespace engine;

void UpdateInView(Level& level, int pBottom, int pTop) {
    KwMapData& map = KwMapData::Instance();
    map.bottom = pBottom, map.top = pTop;
    level.levData->SetBottomTop(pTop, pBottom);
    for (int column = 0; column < level.Columns; ++column)
        for (int row = 0; row < level.Rows; ++row) {
            const bool shown = pBottom <= row && row <= pTop;
            if (Block* block = level.GetTopBlockAtLocation(column, row)) block->inView_mulDiaply = shown;
            if (Block* block = level.GetMiddleBlockAtLocation(column, row)) block->inView_mulDiaply = shown;
            if (Kw_Jewel* jewel = level.GetJewel(column, row, false)) jewel->inView_mulDiaply = shown;
            if (UnderGroundEle* ground = map.GetUnderGroundAtLocation(column, row)) ground->inView = shown;
            for (bool horizontal : {true, false})
                if (Rope* rope = map.GetRope(column, row, horizontal)) rope->inView = shown;
        }
    level.levData->UpdateGravity(pBottom, pTop);
}

}  // namespace game::LevelHandle
