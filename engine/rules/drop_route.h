// Where a piece goes when it falls: straight along the gravity chain while it can, else diagonally into the
// cells ahead.
#pragma once

#include "engine/core/ordered_map.h"
#include "engine/rules/board_view.h"
#include "engine/rules/cell_chain.h"

namespace engine {

using GravityLinks = OrderedMap<int, GravityLink*>;  // by cell key

// Adds every cell that a piece falling from `cell` can reach, in the order of its fall.
void findDropRoute(const BoardView& board, const GravityLinks& links, Cell cell, CellList& route);

// The cells diagonally ahead that a piece in the link's cell can slide into.
CellList findSlides(const BoardView& board, const GravityLink& link);

}  // namespace engine
