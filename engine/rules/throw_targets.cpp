#include "engine/rules/throw_targets.h"

namespace engine {

using platform::Random;
using Index = BoardView::Index;

namespace {

void addCandidate(const BoardView& board, Cell position, ThrowTargets& candidates) {
    if (!board.onBoard(position) || position.y < board.bottom || position.y > board.top) return;
    const Index cell = BoardView::at(position);
    if (board.hasAny(cell, BoardView::cellLocked | BoardView::reserved)) return;
    if (board.id[cell] && board.powerUp[cell] == 0 && board.has(cell, BoardView::throwTarget))
        candidates.jewels.add(cell);
    else if (board.has(cell, BoardView::cellEmpty))
        candidates.emptyCells.add(cell);
}

template <class Test>
ThrowTargets collect(const BoardView& board, Test test) {
    ThrowTargets candidates;
    for (int column = 0; column < board.columns; ++column)
        for (int row = 0; row < board.rows; ++row)
            if (test(Cell{column, row})) addCandidate(board, {column, row}, candidates);
    return candidates;
}

// Moves up to `number` candidates over. A piece and an empty cell are equally likely.
void choose(ThrowTargets& candidates, int number, ThrowTargets& chosen, Random& random) {
    for (; number > 0 && candidates.size() > 0; --number) {
        const int i = random.range(0, candidates.size());
        const bool piece = i < candidates.jewels.size();
        CellList& from = piece ? candidates.jewels : candidates.emptyCells;
        const int place = piece ? i : i - candidates.jewels.size();
        (piece ? chosen.jewels : chosen.emptyCells).add(from[place]);
        from.removeAt(place);
    }
}

}  // namespace

ThrowTargets findThrowTargets(const BoardView& board, int number, Random& random, bool ontoPieces) {
    ThrowTargets candidates = collect(board, [](Cell) { return true; }), chosen;
    if (ontoPieces) candidates.emptyCells.clear();
    choose(candidates, number, chosen, random);
    return chosen;
}

ThrowTargets findThrowTargetsOffEntries(const BoardView& board, int number, std::span<const Cell> entries,
                                        Random& random) {
    ThrowTargets chosen, atEntries;
    ThrowTargets elsewhere = collect(
        board, [&](Cell cell) { return std::find(entries.begin(), entries.end(), cell) == entries.end(); });
    choose(elsewhere, number, chosen, random);
    for (Cell cell : entries) addCandidate(board, cell, atEntries);
    choose(atEntries, number - chosen.size(), chosen, random);
    return chosen;
}

ThrowTargets findThrowTargetsNearEntries(const BoardView& board, int number,
                                         std::span<const GravityLink* const> entries, Random& random) {
    ThrowTargets chosen;
    std::vector<const GravityLink*> ring, next(entries.begin(), entries.end());
    // Each cell counts once: chains meet, and arrows may lead back to where they began.
    CellList seen;
    while (chosen.size() < number && !next.empty()) {
        ring.swap(next);
        next.clear();
        ThrowTargets candidates;
        for (const GravityLink* link : ring) {
            if (!link || seen.contains(BoardView::at(link->cell()))) continue;
            seen.add(BoardView::at(link->cell()));
            addCandidate(board, link->cell(), candidates);
            for (const GravityLink* ahead = link->next; ahead; ahead = ahead->sibling) next.push_back(ahead);
        }
        if (candidates.size() > number - chosen.size()) {
            choose(candidates, number - chosen.size(), chosen, random);
        } else {
            for (Index cell : candidates.jewels) chosen.jewels.add(cell);
            for (Index cell : candidates.emptyCells) chosen.emptyCells.add(cell);
        }
    }
    return chosen;
}

Index findThrowTargetAround(const BoardView& board, Cell cell, bool ontoPieces) {
    constexpr int farthest = 9;
    ThrowTargets found;
    for (int distance = 0; distance <= farthest; ++distance)
        for (Cell step : GameDefine::allNeighborOffsets) {
            addCandidate(board, {cell.x + distance * step.x, cell.y + distance * step.y}, found);
            if (ontoPieces) found.emptyCells.clear();
            if (found.size() > 0) return found.first();
        }
    return -1;
}

}  // namespace engine
