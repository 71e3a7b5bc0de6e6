// The fall map: where a piece goes next under the level's gravity. It keeps flags of its own for whatever
// occupies a cell, which their writers keep up to date, so that moving pieces ask no board objects.
#pragma once

#include "engine/board/board_view.h"
#include "engine/board/grid.h"
#include "engine/core/singleton.h"

namespace engine {

class Kw_Jewel;

class MoveDesData : public Singleton<MoveDesData> {
  public:
    // Of a cell of the present board; ignored elsewhere and while no level is played. The cells around it are
    // looked at again before the next answer.
    void SetJewelMap(int col, int row, bool flag) { set(_JewelMap, col, row, flag); }
    void SetMiddleBlockMap(int col, int row, bool flag) { set(_middleBlockMap, col, row, flag); }
    void SetTopBlockMap(int col, int row, bool flag) { set(_topBlockMap, col, row, flag); }
    void SetCoverMap(int col, int row, bool flag) { set(_coverMap, col, row, flag); }
    void SetGhostWallMap(int col, int row, bool flag) { set(_ghostWallMap, col, row, flag); }
    void SetLockMap(int col, int row, bool flag) { set(_lockMap, col, row, flag); }

    // A piece stands there or is on its way.
    bool GetJewelFlag(int col, int row) const { return onBoard(col, row) && _JewelMap.get(col, row); }
    bool GetLockMap(int col, int row) const { return onBoard(col, row) && _lockMap.get(col, row); }

    void ResetPieceMap();  // for the board of a new level

  private:
    bool onBoard(int col, int row) const { return col >= 0 && row >= 0 && col < _maxCol && row < _maxRow; }
    void set(Grid<bool>& layer, int col, int row, bool flag);

    Grid<bool> _JewelMap, _middleBlockMap, _topBlockMap, _coverMap, _ghostWallMap, _lockMap;
    Grid<bool> _dirtMap;  // changed since the cells around it were looked at
    int _maxRow = 0, _maxCol = 0;
};

}  // namespace engine
