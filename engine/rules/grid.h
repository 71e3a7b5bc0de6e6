// A value for each cell of the largest possible board, by column and row. Reading outside it gives an empty
// value, writing there does nothing; callers that need the size of the present board test that themselves.
#pragma once

#include <array>

#include "engine/rules/game_define.h"

namespace engine {

template <class T>
class Grid {
  public:
    static constexpr bool inside(int column, int row) {
        return column >= 0 && column < GameDefine::maxColumns && row >= 0 && row < GameDefine::maxRows;
    }
    T get(int column, int row) const { return inside(column, row) ? cells_[index(column, row)] : T(); }
    void set(int column, int row, T value) {
        if (inside(column, row)) cells_[index(column, row)] = value;
    }
    void fill(const T& value) { cells_.fill(value); }

  private:
    static constexpr int index(int column, int row) { return column * GameDefine::maxRows + row; }
    std::array<T, GameDefine::maxColumns * GameDefine::maxRows> cells_{};
};

}  // namespace engine
