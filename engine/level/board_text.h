// The board as text, for scripts and developers: a line for each row from the top, a token of five signs for
// each cell.
//
//   1  the piece, as in level sources (r g b p y o, W a colour bomb, F fruit, L lily pad); X an obstacle,
//      T something else that falls, . no piece, _ no cell
//   2  its power-up: - | lines, * bomb, ^ missile, ~ dye, + pow, / dart, % flying TNT, ? changing colours;
//      or the lives of the obstacle
//   3  what lies on or around it: # a block on top, = a cover, 1 2 an ice shell
//   4  the way: S spawner, I O entrance and exit of a teleporter, < > ^ v belt
//   5  ropes: - on its upper edge, | on its right edge, + both
#pragma once

#include <string>

namespace engine {

class Board;

std::string boardText(const Board& board);

}  // namespace engine
