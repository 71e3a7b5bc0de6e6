// How hits reach what lies on the board. Pieces take theirs themselves; everything else in a cell belongs to
// the game, which calls back for what is around the cell.
#pragma once

#include "engine/level/parts/part.h"
#include "engine/pieces/hit_args.h"

namespace engine {

class LevelHits : public LevelPart {
  public:
    using LevelPart::LevelPart;

    bool hitCell(const CellHit& hit);
    void hitNeighbors(Jewel* jewel, int column, int row, GameEnum::PowerUpType powerUp,
                      const CellKeys& skippedNeighbors);
    void hitRopes(int column, int row, bool deadly);
    void removeRope(Ref<Rope> rope);                    // that was hit for the last time
    void emptyLater(int column, int row, float delay);  // the cell of an obstacle that goes
    void hitJewel(int column, int row);

  private:
    Sequence removeRopeLater(Ref<Rope> rope);
    Sequence emptyCell(int column, int row, float delay);
    void hitNeighborCell(const LifeRef<Jewel>& from, Cell cell, GameEnum::PowerUpType powerUp);
};

}  // namespace engine
