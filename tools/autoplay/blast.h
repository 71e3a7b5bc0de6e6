// What power-ups would reach if they went off now, with those that go off by it. For the players that aim.
#pragma once

#include <bitset>

#include "engine/board/board.h"
#include "engine/core/piece_color.h"
#include "engine/core/power_up_type.h"

namespace tools {

class Blast {
  public:
    using Index = engine::BoardView::Index;
    using Kind = engine::GameEnum::PowerUpType;

    static bool isPowerUp(Kind kind);
    void look(const engine::Board& board, const engine::BoardView& view);  // which must last
    // A power-up that nothing holds or shields.
    bool goesOff(Index cell) const;
    int ready(Kind kind) const { return ready_[size_t(kind)]; }  // so many there are of it

    // Each begins anew.
    void fire(Index powerUp, Index at);  // also where it was swapped to; a colour bomb takes the colour there
    void firePair(Index piece, Index partner);

    const engine::CellList& reached() const { return reached_; }
    const engine::CellList& fired() const { return fired_; }
    int missiles() const { return missiles_; }
    Kind carried() const { return carried_; }  // what one of them takes along, where that hits most

  private:
    void begin();
    void reach(engine::Cell cell);
    void reachLine(engine::Cell from, bool across);
    void reachSquare(engine::Cell center, int radius);
    void reachBoard();
    void reachColor(engine::PieceColor color, Kind given);
    void reachBy(Kind kind, engine::Cell center, bool across);
    void fireWhatWasReached();
    engine::PieceColor mostFrequentColor() const;

    const engine::BoardView* board_ = nullptr;
    std::bitset<engine::BoardView::size> across_;      // lines that clear their row
    std::bitset<engine::BoardView::size> stopsLines_;  // lily pads
    engine::ByPowerUp<int> ready_{};

    engine::CellList reached_, fired_;
    int missiles_ = 0;
    Kind carried_{};
};

}  // namespace tools
