#include "engine/pieces/move_des_data.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"

namespace engine {

void MoveDesData::ResetPieceMap() {
    _maxCol = KwMapData::Instance().col;
    _maxRow = KwMapData::Instance().row;
    for (Grid<bool>* layer :
         {&_JewelMap, &_middleBlockMap, &_topBlockMap, &_coverMap, &_ghostWallMap, &_lockMap, &_dirtMap})
        layer->fill(false);
}

void MoveDesData::set(Grid<bool>& layer, int col, int row, bool flag) {
    if (!onBoard(col, row) || KwMapDataDelegate::Instance().IsGameManagerNull()) return;
    layer.set(col, row, flag);
    _dirtMap.set(col, row, true);
}

}  // namespace engine
