#include "engine/pieces/fall_map.h"

#include "engine/board/ask_board.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/rope_check.h"
#include "platform/base/log.h"

namespace engine {

namespace {

GravityLink* linkAt(Cell cell) { return liveBoard().gravityAt(cell.x, cell.y); }

// Ropes that were cut, but not taken off the board yet, hold pieces back until then.
bool ropeAt(Cell cell, bool horizontal) { return liveBoard().hasRope(cell.x, cell.y, horizontal, false); }
bool wholeRopeAt(Cell cell, bool horizontal) { return liveBoard().hasRope(cell.x, cell.y, horizontal, true); }

// Across the straight way out of the link's cell, or between it and the side cell.
bool isRopeOnSideMove(GravityLink& link, Cell side) {
    if (!liveBoard().hasRopes()) return false;
    GravityLink beyond;
    return isRopeOnGravityPath(*GravityLink::nextOrBeyond(link, beyond), ropeAt) ||
           isRopeOnSlide(link, side, ropeAt);
}

}  // namespace

void FallMap::setLeavingJewel(int i, int j, Jewel* piece) {
    if (open(i, j)) movingPieces_.set(i, j, piece);
}

Jewel* FallMap::leavingJewel(int c, int r) const { return movingPieces_.get(c, r).get(); }

Cell FallMap::nextCell(int column, int row) const {
    const Cell here{column, row};
    const GravityLink* link = linkAt(here);
    if (!link || closed(here)) return here;
    for (const GravityLink* next = link->next; next; next = next->sibling)
        if (canFallStraight(*link, *next)) return next->cell();
    for (Cell offset : ChainLink::sideOffsets(link->dir))
        if (const Cell side = here + offset; canSlide(here, side)) return side;
    return here;
}

bool FallMap::canFallStraight(const GravityLink& link, const GravityLink& next) const {
    if (link.still || has(pieces_, next.column, next.row) || closed(next.cell())) return false;
    const Board& board = liveBoard();
    // Pieces leave the entrance of a teleporter through the teleporter alone.
    return !board.hasTeleporterEntrance(link.column, link.row) &&
           !board.isHeldByJumper(next.column, next.row) &&
           !(board.hasRopes() && isRopeOnGravityPath(next, ropeAt));
}

bool FallMap::canSlide(Cell cur, Cell side) const {
    return !has(pieces_, side.x, side.y) && canSlideIgnoringJewel(cur, side);
}

bool FallMap::canSlideIgnoringJewel(Cell cur, Cell side) const {
    GravityLink* link = linkAt(cur);
    return link && linkAt(side) && !closed(side) && !liveBoard().isEmpty(side.x, side.y) &&
           !isRopeOnSideMove(*link, side) && !willBeFilled(side.x, side.y);
}

bool FallMap::willBeFilled(int column, int row) const {
    const GravityLink* link = linkAt({column, row});
    if (!link) {
        if (column != -1 && row != -1) logError("gravityInfo is null : ", column, ",", row);
        return false;
    }
    if (link->previous && has(blocked_, link->previous->column, link->previous->row)) return false;

    const auto holdsFreePiece = [this](int c, int r) { return has(pieces_, c, r) && !has(blocked_, c, r); };
    bool closedRing, spawner = false;
    const std::optional<bool> answer = walkUpstream(
        link,
        [&](const GravityLink& at) -> std::optional<bool> {
            if (has(pieces_, at.column, at.row) || has(blocked_, at.column, at.row))
                return holdsFreePiece(at.column, at.row);
            if (isRopeOnGravityPath(at, wholeRopeAt)) return false;
            const Teleporter* end = askBoard(&Board::teleporterAt, at.column, at.row);
            if (end && !end->isDown) {
                const Teleporter* target = end->target();
                if (end->isPassed() || (target && holdsFreePiece(target->column, target->row))) return true;
            } else if (askBoard(&Board::hasSpawner, at.column, at.row)) {
                spawner = true;
            } else if (!at.previous) {
                return at.isEntry();
            }
            return std::nullopt;
        },
        closedRing);
    return answer.value_or(!closedRing || spawner);
}

bool FallMap::isEmptyButForJewel(int column, int row) const {
    return liveBoard().onBoard(column, row) && !liveBoard().isEmpty(column, row) && !closed({column, row});
}

}  // namespace engine
