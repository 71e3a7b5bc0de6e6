// The way on which the refill plans to bring a piece to an empty cell.
#pragma once

#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"

namespace engine {

class PlannedPath {
  public:
    int pathKey = -1;        // key of the cell where the piece will rest
    std::vector<Cell> path;  // from there back to where it enters
    PieceColor color = PieceColor::none;
    bool underWay = false;                // the piece is on its way
    GameEnum::PowerUpType powerUpType{};  // that the planned match will make
    bool inMatch = false;                 // belongs to a planned match

    bool free() const { return !underWay && !inMatch && color == PieceColor::none; }
};

}  // namespace engine
