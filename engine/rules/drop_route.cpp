#include "engine/rules/drop_route.h"

#include "engine/rules/rope_check.h"

namespace engine {

namespace {

bool canStepAhead(const BoardView& board, const GravityLink& link, auto ropeAt) {
    return link.next && !isRopeOnGravityPath(*link.next, ropeAt) &&
           board.has(BoardView::at(link.next->cell()), BoardView::reachable);
}

}  // namespace

void findDropRoute(const BoardView& board, const GravityLinks& links, Cell cell, CellList& route) {
    GravityLink* const* const found = findValue(links, CellMath::cellKey(cell));
    if (!found) return;
    const GravityLink& link = **found;
    if (!link.next && link.fruitExit) return;

    const auto ropeAt = [&](Cell c, bool horizontal) { return board.rope(c, horizontal); };
    CellList steps;
    if (canStepAhead(board, link, ropeAt))
        steps.add(BoardView::at(link.next->cell()));
    else
        steps = findSlides(board, link);

    const int known = route.size();
    for (BoardView::Index step : steps) route.add(step);
    const int end = route.size();
    for (int i = known; i < end; ++i) findDropRoute(board, links, BoardView::cell(route[i]), route);
}

CellList findSlides(const BoardView& board, const GravityLink& link) {
    const auto ropeAt = [&](Cell c, bool horizontal) { return board.rope(c, horizontal); };
    CellList slides;
    if (link.next && isRopeOnGravityPath(*link.next, ropeAt)) return slides;
    for (Cell offset : ChainLink::sideOffsets(link.dir)) {
        const Cell target = link.cell() + offset;
        if (board.onBoard(target) && board.has(BoardView::at(target), BoardView::reachable) &&
            !isRopeOnSlide(link, target, ropeAt))
            slides.add(BoardView::at(target));
    }
    return slides;
}

}  // namespace engine
