// The light that power-ups throw on the cells that they reach: all at once under a blast, one after another
// along a beam. Cells that the board doesn't have stay dark, and so do those of other screens.
#pragma once

#include <span>
#include <string_view>

#include "engine/core/cell.h"

namespace engine::CellHighlights {

// With a clip of the template "CellHighlight".
void highlightCell(int column, int row, std::string_view clip);
void highlightCells(std::span<const Cell> cells);
// Under a blast: 13 cells of a single bomb, 25 of two in one.
void highlightCells(int column, int row, bool singleBomb);
// From a cell along its row or column, as fast as a line clears it.
void highlightLine(int column, int row, bool horizontal);
// Along a cross three cells wide, as of three beams each way: first its row, then its column.
void highlightCross(int column, int row);
// Its upright arm alone, after a pause.
void highlightColumn(int column, int row);

}  // namespace engine::CellHighlights
