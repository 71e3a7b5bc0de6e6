// Predicts the board as it will be when all falls have ended, so that the refill can tell which colours will
// lie around a new piece. Everything is worked out anew by each refresh.
#pragma once

#include <vector>

#include "engine/board/of_level.h"
#include "engine/core/piece_color.h"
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
    bool isFree(Cell cell) const;

    struct Place {
        bool taken = false;
        PieceColor color = PieceColor::none;
    };
    Grid<Place> pieces_;
};

}  // namespace engine
