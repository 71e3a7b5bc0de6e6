// Colour repeats, by which a level gets easier for players who keep losing it: every few moves an entry of
// the board is given leave to let in five pieces of one colour in a row. The game decides when.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/piece_color.h"

namespace engine {

class ColorRepeats {
  public:
    void set(int round);  // as the engine's settings say for that round of help
    void move();          // the player has made one
    // The colour of the next piece to come in there, in place of the one drawn for it.
    PieceColor colorToDrop(int column, int row, PieceColor color);

  private:
    struct ColorRepeat {
        PieceColor color;
        int left = 0;
    };
    int movesBetween_ = -1, chance_ = 0;
    int moveCount_ = 0;                             // since the last leave
    int granted_ = 0;                               // leaves that no entry has taken yet
    std::unordered_map<int, ColorRepeat> repeats_;  // by cell
};

}  // namespace engine
