// Where the next piece of a cell comes from: the way back from a cell to the place where new pieces enter the
// board, for testers. One object serves for one state of the board.
#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "engine/rules/game_define.h"

namespace tools {

using engine::Cell;
namespace GameDefine = engine::GameDefine;

class UpstreamPaths {
  public:
    // The cells from this one back to an entry of the board; none when no piece can come there.
    std::vector<Cell> find(Cell cell);

  private:
    static constexpr size_t cells = GameDefine::maxColumns * GameDefine::maxRows;
    bool search(Cell cell);

    std::array<Cell, cells> from_{};  // the next cell on the way back; an entry has itself
    std::bitset<cells> reached_, closed_;
};

}  // namespace tools
