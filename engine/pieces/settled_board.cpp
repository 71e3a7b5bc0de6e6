#include "engine/pieces/settled_board.h"

#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/upstream_paths.h"

namespace engine {

void SettledBoard::set(Cell cell, bool taken, PieceColor color) {
    map_.setJewel(cell.x, cell.y, taken);
    colors_.set(cell.x, cell.y, color);
}

void SettledBoard::refresh() {
    const Board& board = liveBoard();
    map_ = FallMap::live();
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            const Jewel* piece = askPieces(&JewelPool::jewelAt, c, r);
            set({c, r}, piece, piece ? piece->color : PieceColor::none);
        }

    // The pieces on the way to an empty cell move up to fill it, in their order.
    UpstreamPaths paths;
    Grid<bool> done;
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            if (done.get(c, r) || !map_.isEmpty(c, r)) continue;
            const std::vector<Cell> path = paths.find({c, r});
            size_t filled = 0;
            for (Cell cell : path) {
                done.set(cell.x, cell.y, true);
                if (!map_.hasJewel(cell.x, cell.y)) continue;
                const PieceColor color = colors_.get(cell.x, cell.y);
                set(cell, false);
                set(path[filled++], true, color);
            }
        }
}

Cell SettledBoard::restingCellFrom(Cell cell) const {
    Grid<bool> seen;
    while (!seen.get(cell.x, cell.y)) {
        seen.set(cell.x, cell.y, true);
        cell = map_.nextCell(cell.x, cell.y);
    }
    return cell;
}

std::vector<PieceColor> SettledBoard::neighborColors(Cell cell) const {
    std::vector<PieceColor> colors;
    const GravityLink* link = liveBoard().gravityAt(cell.x, cell.y);
    if (!link) return colors;
    const Cell ahead = ChainLink::nextOffset(link->dir);
    for (Cell offset :
         {Cell{-std::abs(ahead.y), -std::abs(ahead.x)}, Cell{std::abs(ahead.y), std::abs(ahead.x)}, ahead}) {
        const PieceColor color = colors_.get(cell.x + offset.x, cell.y + offset.y);
        if (color != PieceColor::none && std::find(colors.begin(), colors.end(), color) == colors.end())
            colors.push_back(color);
    }
    return colors;
}

}  // namespace engine
