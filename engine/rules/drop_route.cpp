#include "engine/rules/drop_route.h"

#include "engine/rules/rope_check.h"

namespace engine {

void findDropRoute(const BoardView& board, const GravityLinks& links, Cell cell, CellList& route) {
    GravityLink* const* const found = findValue(links, CellMath::cellKey(cell));
    if (!found) return;
    const GravityLink& link = **found;
    if (!link.next && link.fruitExit) return;

    const auto ropeAt = [&](Cell c, bool horizontal) { return board.rope(c, horizontal); };
    CellList steps;
    for (const GravityLink* next = link.next; next; next = next->sibling)
        if (const BoardView::Index ahead = BoardView::at(next->cell());
            board.has(ahead, BoardView::reachable) && !isRopeOnGravityPath(*next, ropeAt))
            steps.add(ahead);
    if (steps.empty()) steps = findSlides(board, link);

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
