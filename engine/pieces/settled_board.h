// Predicts the board as it will be when all falls have ended, by letting them happen on plain numbers: which
// colours will lie where, and where the pieces that still come in will come to rest. The refill asks it
// before it chooses their colours. What is cleared later isn't foreseen.
#pragma once

#include <vector>

#include "engine/board/of_level.h"
#include "engine/core/piece_color.h"
#include "engine/pieces/fall_map.h"
#include "engine/rules/board_view.h"
#include "engine/rules/grid.h"
#include "engine/rules/match.h"

namespace engine {

class SettledBoard : public OfLevel<SettledBoard> {
  public:
    struct Arrival {
        Cell entry, rest;
    };

    void refresh();                                                     // everything is worked out anew
    const std::vector<Arrival>& arrivals() const { return arrivals_; }  // in their order
    // Of a plain piece that is there already and will lie in this cell; none where it can't be matched.
    PieceColor colorAt(Cell cell) const { return view_.color[BoardView::at(cell)]; }
    bool willCome(Cell cell) const;  // a new piece, which can be matched there
    bool hasMatch();                 // of pieces that are there already
    // Where the next piece that comes in there will rest.
    Cell restingCellFrom(Cell entry) const;
    // The colours beside the cell and below it, each once.
    std::vector<PieceColor> neighborColors(Cell cell) const;

  private:
    Cell nextCell(Cell cell) const;
    bool letFall();
    bool letIn();
    bool enter(Cell entry);

    FallMap map_;     // as it will be
    BoardView view_;  // the pieces, by their colours alone
    std::vector<Arrival> arrivals_;
    Grid<int> arrivalAt_;  // counted from 1; 0 for a piece that was there before
    MatchList matches_;
};

}  // namespace engine
