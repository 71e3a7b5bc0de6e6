// Predicts the board as it will be when all falls have ended, so that the refill can tell which colours will
// lie around a new piece. Everything is worked out anew by each refresh.
#pragma once

#include <vector>

#include "engine/board/of_level.h"
#include "engine/core/piece_color.h"
#include "engine/pieces/fall_map.h"
#include "engine/rules/grid.h"

namespace engine {

class SettledBoard : public OfLevel<SettledBoard> {
  public:
    void refresh();
    // Where a piece that starts in the cell comes to rest.
    Cell restingCellFrom(Cell cell) const;
    // The colours beside the cell and below it, each once.
    std::vector<PieceColor> neighborColors(Cell cell) const;

  private:
    void set(Cell cell, bool taken, PieceColor color = PieceColor::none);

    FallMap map_;  // as it will be
    Grid<PieceColor> colors_;
};

}  // namespace engine
