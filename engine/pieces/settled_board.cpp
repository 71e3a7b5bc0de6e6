#include "engine/pieces/settled_board.h"

#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "engine/rules/match_finder.h"

namespace engine {

namespace {

// A piece can be matched there.
bool isOpen(Cell cell) {
    const Board& board = liveBoard();
    return board.isShown(cell.y) && !board.coverAt(cell.x, cell.y) && !board.isCovered(cell.x, cell.y);
}

}  // namespace

void SettledBoard::refresh() {
    const Board& board = liveBoard();
    map_ = FallMap::live();
    view_.reset(board.columns, board.rows);
    arrivals_.clear();
    arrivalAt_ = {};
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            const Jewel* piece = askPieces(&JewelPool::jewelAt, c, r);
            const bool becomesPowerUp = piece && piece->claims.powerUp;
            const bool stays = piece && !piece->claims.clearing && (!piece->claims.match || becomesPowerUp);
            map_.setJewel(c, r, stays);
            if (stays && !becomesPowerUp && piece->isPiece()) view_.color[BoardView::at(c, r)] = piece->color;
        }

    constexpr int mostSteps = 60;  // arrows can lead round for ever
    for (int step = 0; step < mostSteps; ++step) {
        const bool fell = letFall();
        if (!letIn() && !fell) break;
    }

    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            const BoardView::Index i = BoardView::at(c, r);
            if (isPlain(view_.color[i]) && isOpen({c, r}))
                view_.flags[i] = BoardView::inView | BoardView::matchable, view_.id[i] = 1 + i;
            else
                view_.color[i] = PieceColor::none;
        }
}

Cell SettledBoard::nextCell(Cell cell) const {
    const Board& board = liveBoard();
    if (!board.hasTeleporterEntrance(cell.x, cell.y)) return map_.nextCell(cell.x, cell.y);
    const GravityLink* link = board.gravityAt(cell.x, cell.y);
    return link && link->next && map_.isEmpty(link->next->column, link->next->row) ? link->next->cell()
                                                                                   : cell;
}

// Each piece by a cell, the lowest first; true when any has moved.
bool SettledBoard::letFall() {
    const Board& board = liveBoard();
    bool fell = false;
    for (int r = board.bottom; r <= std::min(board.top, board.rows - 1); ++r)
        for (int c = 0; c < board.columns; ++c) {
            if (!map_.hasJewel(c, r)) continue;
            const Cell next = nextCell({c, r});
            if (next == Cell{c, r}) continue;
            fell = true;
            map_.setJewel(c, r, false);
            map_.setJewel(next.x, next.y, true);
            std::swap(view_.color[BoardView::at(c, r)], view_.color[BoardView::at(next)]);
            const int arrival = arrivalAt_.get(c, r);
            arrivalAt_.set(c, r, 0);
            arrivalAt_.set(next.x, next.y, arrival);
            if (arrival > 0) arrivals_[size_t(arrival) - 1].rest = next;
        }
    return fell;
}

// A piece at each entry that is free.
bool SettledBoard::letIn() {
    bool came = false;
    for (const auto& [key, spawn] : liveBoard().levelData->spawners)
        if (!spawn->givesWay(map_)) came |= enter(spawn->currentCell());
    for (const Cell entry : liveBoard().levelData->plainEntries()) came |= enter(entry);
    return came;
}

bool SettledBoard::enter(Cell entry) {
    if (!map_.isEmpty(entry.x, entry.y)) return false;
    map_.setJewel(entry.x, entry.y, true);
    arrivals_.push_back({entry, entry});
    arrivalAt_.set(entry.x, entry.y, int(arrivals_.size()));
    return true;
}

bool SettledBoard::willCome(Cell cell) const { return arrivalAt_.get(cell.x, cell.y) > 0 && isOpen(cell); }

bool SettledBoard::hasMatch() {
    matches_.reset();
    findAllMatches(view_, matches_);
    return matches_.length > 0;
}

Cell SettledBoard::restingCellFrom(Cell entry) const {
    const auto next = std::ranges::find(arrivals_, entry, &Arrival::entry);
    return next == arrivals_.end() ? entry : next->rest;
}

std::vector<PieceColor> SettledBoard::neighborColors(Cell cell) const {
    std::vector<PieceColor> colors;
    const GravityLink* link = liveBoard().gravityAt(cell.x, cell.y);
    if (!link) return colors;
    const Cell ahead = ChainLink::nextOffset(link->dir);
    for (Cell offset :
         {Cell{-std::abs(ahead.y), -std::abs(ahead.x)}, Cell{std::abs(ahead.y), std::abs(ahead.x)}, ahead}) {
        const PieceColor color = colorAt(cell + offset);
        if (color != PieceColor::none && std::find(colors.begin(), colors.end(), color) == colors.end())
            colors.push_back(color);
    }
    return colors;
}

}  // namespace engine
