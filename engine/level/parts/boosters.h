// The boosters that the player uses in a level. One that is armed (LiveLevel::activeBooster) is used by the
// next tap on the board. The game does the work of hammer, cross and glove (LevelGame).
#pragma once

#include "engine/level/parts/part.h"

namespace engine {

class LevelBoosters : public LevelPart {
  public:
    using LevelPart::LevelPart;

    // It counts as used.
    void arm(Booster booster);
    void disarm();

    // What an armed one does with a gesture. False: the gesture is ignored.
    bool useOn(Jewel& jewel, Cell cell);
    bool useOnEmptyCell(Cell cell);

    void use(Jewel* jewel, Booster booster);
    void use(int column, int row, Booster booster);
    void hammerAllCells();
    void hammerAllObstacles();  // and pieces that aren't plain

  private:
    void putLilyPad(int column, int row);
};

}  // namespace engine
