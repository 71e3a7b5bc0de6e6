#include "engine/pieces/settled_board.h"

#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/board/live_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/upstream_paths.h"

namespace engine {

bool SettledBoard::isFree(Cell cell) const { return !pieces_.get(cell.x, cell.y).taken; }

void SettledBoard::refresh() {
    const Board& board = liveBoard();
    const FallMap& map = FallMap::live();
    pieces_.fill({});
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r)
            if (const Jewel* piece = askPieces(&JewelPool::jewelAt, c, r))
                pieces_.set(c, r, {true, piece->color});

    // The pieces on the way to an empty cell move up to fill it, in their order.
    UpstreamPaths paths;
    Grid<bool> done;
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            if (done.get(c, r) || !isFree({c, r}) || !map.isEmptyButForJewel(c, r)) continue;
            const std::vector<Cell> path = paths.find({c, r});
            size_t filled = 0;
            for (Cell cell : path) {
                done.set(cell.x, cell.y, true);
                if (isFree(cell)) continue;
                const Place piece = pieces_.get(cell.x, cell.y);
                pieces_.set(cell.x, cell.y, {});
                const Cell target = path[filled++];
                pieces_.set(target.x, target.y, piece);
            }
        }
}

Cell SettledBoard::restingCellFrom(Cell cell) const {
    const FallMap& map = FallMap::live();
    Grid<bool> seen;
    while (!seen.get(cell.x, cell.y)) {
        seen.set(cell.x, cell.y, true);
        const GravityLink* link = liveBoard().gravityAt(cell.x, cell.y);
        if (!link || !link->next || !isFree(link->next->cell())) break;
        if (map.canFall(cell, link->next->cell()) &&
            map.isEmptyButForJewel(link->next->column, link->next->row)) {
            cell = link->next->cell();
            continue;
        }
        for (Cell offset : ChainLink::sideOffsets(link->dir))
            if (const Cell side = cell + offset; isFree(side) && map.canSlideIgnoringJewel(cell, side)) {
                cell = side;
                break;
            }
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
        const PieceColor color = pieces_.get(cell.x + offset.x, cell.y + offset.y).color;
        if (color != PieceColor::none && std::find(colors.begin(), colors.end(), color) == colors.end())
            colors.push_back(color);
    }
    return colors;
}

}  // namespace engine
